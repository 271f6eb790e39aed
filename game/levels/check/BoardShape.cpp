#include "game/levels/check/BoardShape.h"

#include <algorithm>

#include "engine/Format.h"
#include "game/levels/format/MatrixLayout.h"

namespace quillmoor {

namespace {

std::string KindOf(const TileDictionaryElement& entry, bool isMirrored) {
  const std::string& kind = entry.prefabName;
  if (kind.starts_with("BlockForcedColor")) return "Block";
  if (isMirrored && kind.ends_with("Left")) return kind.substr(0, kind.size() - 4) + "Right";
  if (isMirrored && kind.ends_with("Right")) return kind.substr(0, kind.size() - 5) + "Left";
  return kind;
}

std::string Text(const MatrixLayout& map, bool isMirrored) {
  std::string text;
  for (const auto& line : map.rows) {
    for (int x = 0; x < map.width(); ++x) {
      const Tile& tile = line.row[static_cast<size_t>(isMirrored ? map.width() - 1 - x : x)];
      text += KindOf(map.GetTileType(tile), isMirrored) + " ";
    }
    text += "\n";
  }
  return text;
}

}  // namespace

BoardShape::BoardShape(const MatrixLayout& map) : _text(std::min(Text(map, false), Text(map, true))) {}

}  // namespace quillmoor
