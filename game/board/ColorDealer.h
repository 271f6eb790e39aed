#pragma once

#include <map>
#include <vector>

namespace quillmoor {

class Grid;

/// Gives the blocks of a board their colours, in threes, from the stage's seed. The order of the draws, and
/// the draws that are spent for nothing, must never change: every device makes the same board of a seed.
class ColorDealer {
 public:
  static void AssignColors(Grid& grid);
  /// A few blocks of fixed colour change place with a neighbour of fixed colour.
  static void SwapForcedColorBlocks(Grid& grid, int count, int range);
  /// The fixed threes, colour by colour in rounds.
  static std::vector<int> CalcForcedColorSets(std::map<int, int> blocksPerColor);
};

}  // namespace quillmoor
