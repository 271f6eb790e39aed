#pragma once

#include "engine/Scene.h"
#include "engine/time/DateTime.h"

namespace quillmoor {

/// The player's lives: how many there are, when the next one comes back, and until when they are unlimited.
class LivesController : public engine::Living {
 public:
  engine::Event<> OnLivesChanged;
  engine::DateTime nextLifeTime;  // local

  engine::DateTime UnlimitedLivesExpireUTC() const { return _unlimitedLivesExpireUTC; }
  void SetUnlimitedLivesTime(engine::DateTime datetime, bool triggerEvent);
  void HardResetUnlimitedTimer();
  void HardResetLifeTimer();
  void StartTimer();
  void TriggerLivesChangedEvent() { OnLivesChanged(); }

 private:
  engine::DateTime _unlimitedLivesExpireUTC;
};

}  // namespace quillmoor
