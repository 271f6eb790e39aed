#include "game/partner/menu/PartnerLevels.h"

#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/modes/PartnerEventRemoteConfig.h"
#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

COMPONENT(PartnerLevels, LevelListener)

void PartnerLevels::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame || !PartnerEventManager::IsCanCollectToken()) return;
  const int tokens = level.isSuperHard ? RemoteConfigsLoader::partnerEventRemoteConfig.tokensSuperHardLevel
                                       : PartnerEventManager::TokensForCurrentLevel(level.isHard);
  PlayerProfile::Instance().SetPartnerEventTokensToCollect(PartnerEventManager::tokensToCollect() + tokens);
}

}  // namespace quillmoor
