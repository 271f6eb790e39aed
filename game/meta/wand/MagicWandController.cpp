#include "game/meta/wand/MagicWandController.h"

#include <algorithm>

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/flow/GameFlowManager.h"

namespace quillmoor {

bool MagicWandController::HasActiveMagicWand() {
  const MagicWandRemoteConfig& config = RemoteConfigsLoader::magicWandRemoteConfig;
  if (config.v3Enabled) return !config.rewards().empty() && winsTotal() >= config.rewards().begin()->first;
  return config.v2Enabled && config.v2Milestone > 0 && winsTotal() >= config.v2Milestone;
}

bool MagicWandController::CanShowMagicWand() {
  const auto flow = engine::FindFirst<GameFlowManager>();
  return flow && flow->IsInProgressionLevel();
}

bool MagicWandController::IsRewardActivated(MagicWandRewardType type) {
  const MagicWandRemoteConfig& config = RemoteConfigsLoader::magicWandRemoteConfig;
  return config.v3Enabled && std::ranges::any_of(config.rewards(), [type](const auto& entry) {
           return entry.second.type == type && entry.first <= winsTotal();
         });
}

}  // namespace quillmoor
