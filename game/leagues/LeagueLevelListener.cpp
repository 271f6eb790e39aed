#include "game/leagues/LeagueLevelListener.h"

#include <cmath>

#include "game/data/OnboardingManager.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/shop/EndOfLevelRewardsRemoteConfig.h"
#include "game/data/config/shop/RewardsRemoteConfig.h"
#include "game/leagues/LeaguesManager.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

COMPONENT(LeagueLevelListener, LevelListener)

LeagueLevelListener::Standing LeagueLevelListener::_before;

int LeagueLevelListener::TrophiesPerLevel() {
  constexpr int kMany = 10;
  const EndOfLevelRewardsRemoteConfig& rewards = RemoteConfigsLoader::endOfLevelRewardsRemoteConfig;
  if (RemoteConfigsLoader::rewardsRemoteConfig.giveMoreTrophies) return kMany;
  return rewards.newTrophiesEnabled ? rewards.winLevelTrophyAmount : 1;
}

void LeagueLevelListener::GrantTrophies(PlacementType placement, float multiplier) {
  const float trophies = static_cast<float>(TrophiesPerLevel()) * multiplier;
  if (_before.hasEnded) return LeaguesManager::HoldBackTrophies(static_cast<int>(std::ceil(trophies)));
  RewardPanel::Instance()->ApplyRewardWithAnalytics({RewardType::Load("trophy"), 1}, placement, "", trophies);
}

void LeagueLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame) return;
  const bool isArena = level.mode == EGameFlowState::AllStarArenaGame;
  const auto pay = [isArena] {
    GrantTrophies(isArena ? PlacementType::AllStarArena_LevelComplete : PlacementType::LevelComplete, 1);
  };
  _before = {};
  const int leagueLevel = OnboardingManager::leaderboardFirstLevel();
  if (level.number <= leagueLevel) {
    // The level that unlocks the leagues gives trophies, so that the player does not start with none.
    if (level.number == leagueLevel) pay();
    return;
  }
  _before = {.score = LeaguesManager::score(),
             .hasEnded = LeaguesManager::unlocked() && LeaguesManager::EvalDay()};
  pay();
  if (level.isFirstTry && RemoteConfigsLoader::rewardsRemoteConfig.giveTrophiesFirstTry) pay();
}

}  // namespace quillmoor
