#pragma once

#include <map>
#include <memory>
#include <vector>

#include "game/core/NullableSingletonBehaviour.h"
#include "game/data/rewards/Reward.h"
#include "game/ui/controls/WrappedCoins.h"

namespace quillmoor {

class Barrel;

enum class BarrelRewardSource { LuckyAttempt = 0, MagicWand = 1 };

/// Rewards that two features hide in a level's barrels. The features divide them over the stages before play;
/// here they are put on barrels, counted when the player finds them, and kept until the level is over.
class BarrelRewardsController : public NullableSingletonBehaviour<BarrelRewardsController> {
  WIRED
 public:
  using Rewards = std::vector<Reward>;
  using Barrels = std::vector<engine::Ref<Barrel>>;

  /// Everything that was drawn for this level, in this order.
  Rewards chosenRewards;

  // Before play. Stages count from 0.
  std::map<int, Rewards>& RewardsDivided(BarrelRewardSource source) { return _divided[source]; }
  Rewards& InstantRewards(BarrelRewardSource source) { return _instant[source]; }
  bool HasRewardsInStage(BarrelRewardSource source, int stageIndex) const;

  // When the stage begins.
  /// Each on a barrel of its own, as long as there are enough. Without any barrel they are paid at once.
  void SetRewardsToRandomBarrels(BarrelRewardSource source, int stageIndex);
  void SetRewardsAsInstant(BarrelRewardSource source, int stageIndex);
  /// Pays what needs no barrel. It flies from that place on the board.
  void CollectInstantRewards(BarrelRewardSource source, engine::Vector3 position);
  /// Those that the player has not hit yet.
  Barrels GetBarrelsWithReward(BarrelRewardSource source, int stageIndex) const;
  bool HasBarrelReward(BarrelRewardSource source, int stageIndex) const;

  /// A barrel has paid it.
  void RewardPicked(BarrelRewardSource source, const Reward& reward);
  /// Lets what was found fly into the player's box.
  static void Show(const Rewards& rewards, engine::Vector3 position);

  // What was found so far, each kind once.
  Rewards CollectedRewards(BarrelRewardSource source) const;
  /// Whoever takes them pays them. All together they stay to be shown.
  std::map<BarrelRewardSource, Rewards> TakeUnpaid() { return std::exchange(_collectedBySource, {}); }
  const Rewards& AllCollectedRewards() const { return _collected; }
  /// They are paid, and lie in a box that the menu opens.
  void CloseBox() { _box = std::make_unique<WrappedCoins>(_collected); }

  void ClearBarrels();
  /// The stage is built anew.
  void ClearBarrelsForReplay(BarrelRewardSource source) { _barrels.erase(source); }
  /// A lost level keeps its rewards.
  void LevelFinish(bool won);

 private:
  void Collect(BarrelRewardSource source, const Reward& reward);
  static Barrels EligibleBarrels();

  int _currentStageIndex = 0;
  std::map<BarrelRewardSource, std::map<int, Rewards>> _divided;
  std::map<BarrelRewardSource, Rewards> _instant, _collectedBySource;
  std::map<BarrelRewardSource, std::map<int, Barrels>> _barrels;
  Rewards _collected;
  std::unique_ptr<WrappedCoins> _box;
};

}  // namespace quillmoor
