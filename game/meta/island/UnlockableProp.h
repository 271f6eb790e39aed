#pragma once

#include "engine/Scene.h"
#include "game/data/config/RemoteRewards.h"

namespace quillmoor {

/// A building of an island, with its models below it. Blocks fill it from the ground up: what stands is
/// solid, the rest is still glass. A node "BlockTarget" below it says where blocks fly to, "Townsfolk" where
/// its people come out; both may be missing.
class UnlockableProp : public engine::Component {
  WIRED
 public:
  /// Of the game's first building while missions are on: it teaches how to build.
  static constexpr int TUTORIAL_FIRST_BUILDING_COST = 200;
  /// What it costs today.
  int BlocksToFill() const;

  // Blocks in the air belong to the building already, but one does not see them in it yet.
  void FillCompletely();
  void SilentFill(int blocks);
  void ResetBlocks();
  void CollectRealBlock(int blocks);
  bool IsCompleted() const { return actualBlocks >= BlocksToFill(); }
  int GetBlocksRemaining() const { return BlocksToFill() - actualBlocks; }
  int GetVisualBlocksRemaining() const { return BlocksToFill() - visibleBlocks; }

  /// What missions pay when it is finished.
  void SetReward(const RemoteRewardBundle& reward) { _objectiveBuildingReward = reward; }
  const RemoteRewardBundle& ObjectiveBuildingReward() const { return _objectiveBuildingReward; }

 private:
  int blocksToFill = 100;              // without missions
  bool isFirstProp = false;            // the game's first building
  engine::Vector3 fillAlong{0, 1, 0};  // where it grows to, for a bridge or a train
  int visibleBlocks = 0, actualBlocks = 0;
  RemoteRewardBundle _objectiveBuildingReward;
};

}  // namespace quillmoor
