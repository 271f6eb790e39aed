#pragma once

#include <memory>
#include <string>

#include "game/meta/missions/MissionObjective.h"

namespace quillmoor {

/// A mission that the player works on: what it asks for, and how far it is. What is done on the board is only
/// gathered during a level, and counts when that is won.
class ActiveObjective {
 public:
  using Definition = std::shared_ptr<const MissionObjective>;
  /// A new one; `requiredAmount` is what its table says, from which many kinds find their own target.
  static std::shared_ptr<ActiveObjective> Begin(Definition objective, int requiredAmount,
                                                ObjectiveDifficultyEnum difficulty = {});
  /// One that the player has had before.
  static std::shared_ptr<ActiveObjective> Restore(Definition objective, const ActivatedObjective& record);

  ActiveObjective(Definition objective, const ActivatedObjective& record, bool isSeen)
      : _objective(std::move(objective)), _record(record), _isSeen(isSeen) {}
  virtual ~ActiveObjective() = default;

  const MissionObjective& Objective() const { return *_objective; }
  /// As it is saved.
  const ActivatedObjective& Record() const { return _record; }
  ObjectiveIDEnum ObjectiveId() const { return _objective->id; }
  bool IsCoreObjective() const { return _objective->HasTag(ObjectiveTagsEnum::Core); }
  virtual bool IsCompleted() const { return _record.currentAmount >= _record.requiredAmount; }
  bool IsRewardClaimed() const { return _record.isRewardClaimed; }
  bool IsReadyToClaim() const { return IsCompleted() && !IsRewardClaimed(); }
  /// Blocks for the island.
  int RewardAmount() const;

  // What the screens show.
  /// "Open 5 locks", in the player's language.
  std::string Description() const;
  virtual int ProgressBarMax() const { return _record.requiredAmount; }
  virtual int ClaimedProgress() const { return _record.currentAmount; }
  /// Before the latest progress.
  virtual int OldProgress() const { return _oldProgress; }
  bool WasProgressMade() const { return ClaimedProgress() != OldProgress(); }
  bool IsSeen() const { return _isSeen; }
  void SetSeen() { _isSeen = true; }

  // What the player does. All of it is saved.
  virtual void ProgressObjective(int progressAmount, bool isTotalAmount);
  /// Gathered in the running level.
  int UnclaimedProgress() const { return _unclaimedProgress; }
  void ResetUnclaimedProgress() { _unclaimedProgress = 0; }
  /// The level is won.
  void ApplyProgress();
  /// What the last won level has counted.
  int LastProgress() const { return _lastClaimedAmount; }
  /// For a level that is won already.
  void AddProgress(int amount);
  void RewardClaimed();
  /// For developers.
  virtual void DebugCompleteObjective() { CountTo(_record.requiredAmount); }

 protected:
  virtual int RequiredAmountShown() const { return _record.requiredAmount; }

 private:
  void CountTo(int amount);

  Definition _objective;
  ActivatedObjective _record;
  int _unclaimedProgress = 0, _oldProgress = 0, _lastClaimedAmount = 0;
  bool _isTotalAmount = false;  // the latest report was a total
  bool _isSeen = false;
};

}  // namespace quillmoor
