#pragma once

#include <vector>

namespace quillmoor {

/// Makes stages easier that the player has lost many times, by removing one colour.
class ColorReduction {
 public:
  /// Returns the number of removed colours for each stage of the level.
  static std::vector<int> ForStages(int stageCount);
};

}  // namespace quillmoor
