#include "game/levels/format/ColorCounts.h"

#include <algorithm>

#include "game/core/view/BlockColor.h"

namespace quillmoor {

void ColorCounts::Add(BlockColor color, int count) {
  const auto found = std::ranges::find(_counts, color, &std::pair<BlockColor, int>::first);
  if (found == _counts.end()) {
    _counts.emplace_back(color, count);
  } else {
    found->second += count;
  }
}

void ColorCounts::Add(const ColorCounts& others) {
  for (const auto& [color, count] : others) Add(color, count);
}

int ColorCounts::Of(BlockColor color) const {
  const auto found = std::ranges::find(_counts, color, &std::pair<BlockColor, int>::first);
  return found == _counts.end() ? 0 : found->second;
}

int ColorCounts::Total() const {
  int total = 0;
  for (const auto& [color, count] : _counts) total += count;
  return total;
}

BlockColor ColorCounts::Colors() const {
  BlockColor colors = BlockColor::None;
  for (const auto& [color, count] : _counts) colors = colors | color;
  return colors;
}

}  // namespace quillmoor
