#pragma once

#include <optional>
#include <vector>

#include "game/core/ItemNameType.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// What can be in a balloon.
enum class ERewardType { Coin, Life, Shuffle, Magnet, Undo, TileReturn, Trophy, Blocks };

/// The rewards of the balloons: how many there are of each, how they are dealt, paid and reported.
class DailyBonusUtility {
 public:
  static constexpr int BalloonAmount = 12;
  static constexpr int BalloonsPerReward = 3;

  /// Three balloons for each kind that the publisher has switched on, in no order. Fewer than asked for when
  /// there are too few kinds.
  static std::vector<ERewardType> CalculateRandomRewards(int balloonAmount);
  static bool CanDeal() { return CalculateRandomRewards(BalloonAmount).size() == BalloonAmount; }

  static int GetRewardAmount(ERewardType type);
  static ItemNameType GetRewardAsItemNameType(ERewardType type);

  /// Pays it. The counters on the screen follow when it has flown to them.
  static void Grant(ERewardType type);
  /// Tells analytics, after it was paid.
  static void SendItemtransaction(ERewardType type);
  /// What flies to the counters; none for blocks.
  static std::optional<Reward> AsReward(ERewardType type);
};

}  // namespace quillmoor
