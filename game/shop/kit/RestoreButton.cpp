#include "game/shop/kit/RestoreButton.h"

#include "game/core/haptics/Haptics.h"
#include "game/shop/kit/Shop.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RestoreButton, Component, _symbol, inProgress, failed, success)
OPERATIONS(RestoreButton, Restore)

void RestoreButton::Restore() {
  constexpr float kTimeout = 10;
  ShowOnly(inProgress);
  HideAfter(kTimeout).Forget();
  Haptics::HapticLight();
  Shop::RestorePurchases({*this, &RestoreButton::HandleRestoreResult});
}

void RestoreButton::HandleRestoreResult(services::RestoreResult result) {
  const bool isDone = result == services::RestoreResult::Succeeded;
  ShowOnly(isDone ? success : failed);
  if (isDone) Haptics::HapticLight();
  HideAfter(1.5f).Forget();
}

void RestoreButton::ShowOnly(Symbol shown) {
  for (const Symbol& symbol : {inProgress, failed, success}) symbol->SetActive(symbol == shown);
  _symbol->SetActive(!shown);
}

Task<> RestoreButton::HideAfter(float seconds) {
  co_await CancelledBy(_showing.Restart());
  co_await RealSeconds(seconds);
  ShowOnly({});
}

}  // namespace quillmoor
