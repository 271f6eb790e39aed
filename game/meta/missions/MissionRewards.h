#pragma once

#include <vector>

#include "engine/Ref.h"
#include "game/data/config/RemoteRewards.h"

namespace quillmoor {

class Diorama;

/// What missions pay for each building and each island that is finished.
class MissionRewards {
 public:
  // Always the same for one place, so that the gift that the player sees beforehand is the one that comes.
  static const RemoteRewardBundle& OfBuilding(int zone, int building);
  static const RemoteRewardBundle& OfIsland(int zone);

  /// Rewards that are paid, and wait to be shown.
  struct Paid {
    int buildings = 0, islands = 0;
    std::vector<Reward> ofBuildings, ofIslands;
  };
  /// Pours blocks into the island, and pays for what they finish. `shown` is the player's island, if it
  /// stands somewhere.
  static Paid Pour(int blocks, engine::Ref<Diorama> shown = {});

  // For developers.
  /// The island that has paid last; without a note, the one before the player's.
  static int zoneLastRewarded();
  static void ResetRewards();
};

}  // namespace quillmoor
