#include "game/ui/motion/world/GridPositioning.h"

#include <algorithm>

namespace quillmoor {

using namespace engine;

COMPONENT(GridPositioning, Component, spacingX, spacingY, itemsPerRow, centerX, centerY)

Vector3 GridPositioning::GetLocalPosition(int count, int totalCount) const {
  const int inRow = std::max(1, itemsPerRow);
  const int row = count / inRow, column = count % inRow, last = (totalCount - 1) / inRow;
  const int inLast = totalCount - last * inRow;
  float x = static_cast<float>(column), y = static_cast<float>(row);
  if (row == last && inLast < inRow) x += centerX ? static_cast<float>(inRow - inLast) / 2 : x;
  if (centerX) x -= static_cast<float>(inRow - 1) / 2;
  if (centerY) y -= static_cast<float>(last - 1) / 2;
  return Transform().Right() * (spacingX * x) - Transform().Up() * (spacingY * y);
}

Vector3 GridPositioning::GetPosition(int count, int totalCount) const {
  return Transform().Position() + GetLocalPosition(count, totalCount);
}

}  // namespace quillmoor
