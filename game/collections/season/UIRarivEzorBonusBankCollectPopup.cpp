#include "game/collections/season/UIRarivEzorBonusBankCollectPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/haptics/Haptics.h"
#include "game/ui/collect/CollectEffects.h"
#include "game/ui/collect/CollectGroupUI.h"
#include "game/ui/controls/StatusBarCoins.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UIRarivEzorBonusBankCollectPopup, Popup, _amount, _collectUI, _continueButton)

void UIRarivEzorBonusBankCollectPopup::Show(int coins) {
  _coins = coins;
  _amount->SetNumber(coins);
  Popup::Show(false);
}

void UIRarivEzorBonusBankCollectPopup::Hide() {
  if (!_continueButton->IsInteractable()) return;  // a second tap
  constexpr float kFlight = 1.5f;
  constexpr int kCoinsPerPicture = 10;
  _continueButton->SetInteractable(false);
  Haptics::HapticMedium();
  const Ref<StatusBarCoins> counter = StatusBarCoins::Instance();
  if (!counter) return Popup::Hide();
  CollectEffects::Instance()
      ->CollectCoinsLarge(std::max(1, _coins / kCoinsPerPicture), {}, _collectUI->Transform().Position(),
                          counter->coinsContainer)
      ->OverrideFanOut(true, false, 5, 0.1f);
  CallLater("hide", kFlight, [this] { Popup::Hide(); });
}

}  // namespace quillmoor
