#include "game/partner/menu/PartnerLevelListener.h"

#include "game/data/PlayerProfile.h"
#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

COMPONENT(PartnerLevelListener, LevelListener)

void PartnerLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame || !PartnerEventManager::CanCollectToken()) return;
  PlayerProfile::Instance().SetPartnerEventTokensToCollect(PartnerEventManager::tokensToCollect() +
                                                           PartnerEventManager::TokensFor(level));
}

}  // namespace quillmoor
