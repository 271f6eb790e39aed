#include "game/collections/season/UIRarivEzorBonusBankCollectPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/haptics/Haptics.h"
#include "game/ui/controls/PendingCoins.h"
#include "game/ui/controls/StatusBarCoins.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UIRarivEzorBonusBankCollectPopup, Popup, _amount, _collectUI, _continueButton)

void UIRarivEzorBonusBankCollectPopup::Show(int coins, std::shared_ptr<PendingCoins> wrapped) {
  _coins = coins;
  _wrapped = std::move(wrapped);
  _amount->SetNumber(coins);
  Popup::Show(false);
}

void UIRarivEzorBonusBankCollectPopup::Hide() {
  if (!_continueButton->IsInteractable()) return;  // a second tap
  constexpr float kFlight = 1.5f;
  _continueButton->SetInteractable(false);
  Haptics::HapticMedium();
  _wrapped.reset();  // from here on, the animation delays the counter
  StatusBarCoins::FlyInLarge(_coins, _collectUI->Transform().Position());
  CallLater("hide", kFlight, [this] { Popup::Hide(); });
}

}  // namespace quillmoor
