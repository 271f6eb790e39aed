#include "game/shop/store/NonConsumables.h"

#include "game/collections/SeasonPassManager.h"
#include "game/data/rewards/ShopBundle.h"
#include "game/menu/MainMenuController.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

void NonConsumables::Show(const ShopBundle& bought, Vector3 from) {
  const Ref<RewardPanel> panel = RewardPanel::Instance();
  if (bought.rarivEzor) {
    if (FindFirst<MainMenuController>()) SeasonPassManager::ShowPanel({});
  } else if (panel && bought.offerNoAds) {
    panel->CollectMinimal(from, Reward(RewardType::Load("noads"), 1));
  }
}

}  // namespace quillmoor
