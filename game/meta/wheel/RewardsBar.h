#pragma once

#include <utility>
#include <vector>

#include "game/core/SingletonBehaviour.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Counts won levels towards spins of the winners wheel: so many for each tier, and the last tier repeats for
/// ever. A spin is earned with the win, and handed out when the menu's bar has filled up to it.
class RewardsBar : public SingletonBehaviour<RewardsBar> {
  WIRED
 public:
  static constexpr const char* prefWinsTotal = "rewardsBar.wins.total";
  static constexpr const char* prefWinsAnimated = "rewardsBar.wins.animated";
  static constexpr const char* prefOnboarded = "rewardsBar.onboarded";

  /// Where a number of wins stands among the tiers.
  struct RewardProgress {
    int totalProgress = 0;
    int intermediateCost = 0;  // of the tier in progress
    int totalCost = 0;         // at so many wins it is full
    int nextRewardIndex = 0;   // the tier in progress, from 0
    bool threshold = false;    // it begins right here

    int intermediateProgress() const { return intermediateCost + totalProgress - totalCost; }
    int winsUntilReward() const { return totalCost - totalProgress; }
    int tier() const { return nextRewardIndex; }
  };

  static bool ready() { return static_cast<bool>(engine::FindFirst<RewardsBar>()); }
  static int minPlayerLevel();
  /// The player has come far enough, and the wheel is switched on.
  static bool available();

  int winsTotal() const { return _winsTotal; }
  void SetWinsTotal(int wins);
  /// Wins whose spins the player has had.
  int winsAnimated() const { return _winsAnimated; }
  void SetWinsAnimated(int wins);
  /// The same for a tier whose prize is being paid: both are in the next write of the player's records, so
  /// that a game that is killed has the prize and its wins spent, or neither.
  void SpendWins(int wins);

  /// A level is won.
  void ReportWin();
  /// -1 measures all wins that were counted.
  RewardProgress GetProgress(int totalWins) const;
  /// The wins that a tier needs, and those at which it is full.
  std::pair<int, int> GetCostForReward(int rewardIndex) const;

  /// What a free spin can bring, and one that was bought.
  Reward FreeRewardConfig() const;
  Reward IapRewardConfig() const;

  /// As for a new player. For developers.
  void Menu_ClearData();

 protected:
  void Awake() override;

 private:
  int CostOf(int tier) const;

  int _winsTotal = 0;
  int _winsAnimated = 0;
  std::string freeReward, iapReward;  // ids
  std::vector<int> additionalWinsPerReward;
};

}  // namespace quillmoor
