#pragma once

#include <vector>

namespace quillmoor {

/// After many lost tries a stage is played with one colour less.
class ColorReduction {
 public:
  /// For each stage of the level, how many colours it drops.
  static std::vector<int> ForStages(int stageCount);
};

}  // namespace quillmoor
