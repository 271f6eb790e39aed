#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// A racer as a ranking shows it: where they stood when the player last looked, and where they stand now.
/// Places count from 0.
struct LeaderData {
  virtual ~LeaderData() = default;
  std::string nickname, skin, accessory;
  bool primary = false;  // the player
  bool premium = false;
  int rank0Old = 0, rank0New = 0;
  int scoreOld = 0, scoreNew = 0;
  Reward rewardOld, rewardNew;

  /// Gives each its places by its scores; the player is ahead of who has as much. The old order has the
  /// others' scores of now, so that only the player moves.
  static void AssignRanks(const std::vector<std::shared_ptr<LeaderData>>& players);
};
using LeaderEntries = std::vector<std::shared_ptr<LeaderData>>;

}  // namespace quillmoor
