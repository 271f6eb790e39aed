#pragma once

#include "game/data/records/MissionsData.h"

namespace quillmoor {

/// A mission that the player works on.
class ActiveObjective {
 public:
  virtual ~ActiveObjective() = default;
  virtual ObjectiveIDEnum ObjectiveId() const = 0;
  virtual int RequiredAmount() const = 0;
  virtual int ClaimedProgress() const = 0;
  virtual bool IsRewardClaimed() const = 0;
  virtual ObjectiveDifficultyEnum ObjectiveDifficulty() const = 0;
};

}  // namespace quillmoor
