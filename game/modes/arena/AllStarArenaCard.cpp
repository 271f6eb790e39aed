#include "game/modes/arena/AllStarArenaCard.h"

#include "game/leagues/NetworkLeaderboardCard.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AllStarArenaCard, Component, _reward)

void AllStarArenaCard::ConfigureLeagueCell(const DefaultScorable& scorable, int rank, bool isPlayer) {
  Owner().Find<NetworkLeaderboardCard>()->ConfigureLeagueCell({.name = scorable.name,
                                                               .skin = scorable.avatarID,
                                                               .accessory = scorable.accessoryID,
                                                               .score = scorable.score,
                                                               .rank = rank,
                                                               .isPlayer = isPlayer},
                                                              LeaguePromotionStatus::Unchanged);
  _reward->SetUnchanged(AllStarArenaManager::GetReward(rank));
}

void AllStarArenaCard::HideReward() {
  _reward->Owner().SetActive(false);
}

}  // namespace quillmoor
