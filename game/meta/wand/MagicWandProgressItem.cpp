#include "game/meta/wand/MagicWandProgressItem.h"

#include "engine/ui/PictureView.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/MagicWandRemoteConfig.h"
#include "game/meta/wand/MagicWandController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MagicWandProgressItem, Component, rewardInactive, rewardActive, inactiveGroup, activeGroup,
          rewardInactiveGroup, rewardActiveGroup)

void MagicWandProgressItem::SetProgress(int win) {
  const auto& tiers = RemoteConfigsLoader::magicWandRemoteConfig.rewards();
  const auto tier = tiers.find(win);
  const bool hasTier = tier != tiers.end(), isReached = MagicWandController::winsAnimated() >= win;
  inactiveGroup->SetActive(!hasTier && !isReached);
  activeGroup->SetActive(!hasTier && isReached);
  rewardInactiveGroup->SetActive(hasTier && !isReached);
  rewardActiveGroup->SetActive(hasTier && isReached);
  if (!hasTier) return;
  using Icon = MagicWandController::Icon;
  rewardActive->SetPicture(MagicWandController::GetRewardSprite(tier->second, Icon::White));
  rewardInactive->SetPicture(MagicWandController::GetRewardSprite(tier->second, Icon::Inactive));
}

}  // namespace quillmoor
