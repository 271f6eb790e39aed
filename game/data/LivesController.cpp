#include "game/data/LivesController.h"

#include "game/core/TrustedTime.h"

namespace quillmoor {

using namespace engine;

void LivesController::SetUnlimitedLivesTime(DateTime datetime, bool triggerEvent) {
  _unlimitedLivesExpireUTC = datetime;
  if (triggerEvent) OnLivesChanged();
}

void LivesController::HardResetUnlimitedTimer() {
  SetUnlimitedLivesTime(TrustedTime::datetimeUTC() - TimeSpan::FromSeconds(10), true);
}

void LivesController::HardResetLifeTimer() {
  nextLifeTime = TrustedTime::datetimeLocal() + TimeSpan::FromMinutes(30);
}

void LivesController::StartTimer() {}

}  // namespace quillmoor
