#pragma once

namespace quillmoor {

class ActiveObjective;

/// Tells the publisher how missions go, from the first look to the reward.
class MissionFunnel {
 public:
  enum class Step { Assignment = 1, Progression, Completion, Claim };
  static void Track(Step step, const ActiveObjective& objective);
};

}  // namespace quillmoor
