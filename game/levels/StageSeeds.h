#pragma once

#include <string>
#include <vector>

#include "engine/Task.h"

namespace quillmoor {

/// The seeds of a level's stages. A stage and its seed give the same board on every device.
class StageSeeds {
 public:
  static constexpr int FirstSeed = 1, LastSeed = 500;

  /// One for each stage; the server may choose them to steer the difficulty.
  static engine::Task<std::vector<int>> Generate(std::vector<std::string> stageNames);
  /// What this device draws.
  static int GenerateSeedOffline();
  /// For another try at a stage: its board shall be alike, but not the same.
  static int GenerateSeedNear(int formerSeed);
  /// For analytics: {"seed1":17,"seed2":402}
  static std::string GetLevelSeedJson(const std::vector<int>& seeds);

 private:
  static engine::Task<std::vector<int>> AskServer(std::vector<std::string> stageNames);
};

}  // namespace quillmoor
