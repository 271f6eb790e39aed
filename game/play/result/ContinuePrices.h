#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// What it costs to go on with a lost level, and what the player gets for it: one step for each time in the
/// same level. The last one counts for all that follow. Designers write them in content/continues:
/// `<continues> <step cost="100" blocks="3"> <reward id="undo"/> </step> </continues>`.
class ContinuePrices {
 public:
  struct Step {
    int cost = 100;
    int blocksToMoveAside = 3;
    std::vector<Reward> extraIncentives;
  };

  static std::shared_ptr<const ContinuePrices> Load(std::string_view address);
  static std::shared_ptr<ContinuePrices> Create(std::vector<Step> steps);

  int GetPrice(int index) const;
  int GetBlocksToMoveAside(int index) const;
  /// Without boosters that the player has not unlocked yet.
  std::vector<Reward> GetExtraIncentives(int index) const;
  /// Steps without a price of their own take the last one.
  void SetPrices(const std::vector<int>& overridePrices);
  const std::vector<Step>& steps() const { return _steps; }

 private:
  /// Null, and logged, when there is none.
  const Step* StepAt(int index, std::string_view insteadOfIt) const;

  std::vector<Step> _steps;
};

}  // namespace quillmoor
