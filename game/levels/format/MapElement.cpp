#include "game/levels/format/MapElement.h"

#include <algorithm>

#include "engine/Log.h"
#include "game/core/view/BlockColor.h"

namespace quillmoor {

ColorCounts SingleColoredMapElement::GetForcedBlockColorsCount() const {
  ColorCounts counts;
  if (_forcedColor != BlockColor::None) counts.Add(_forcedColor, 1);
  return counts;
}

void PipeMapElement::SetCount(int count) {
  if (count < 0) engine::Log::Error("PipeMapElement: count cannot be negative");
  _blocksColors.resize(static_cast<size_t>(std::max(count, 0)), BlockColor::None);
}

void PipeMapElement::SetBlockColor(int index, BlockColor blockColor) {
  if (index < 0 || index >= static_cast<int>(_blocksColors.size()))
    return engine::Log::Error("PipeMapElement: index out of range");
  _blocksColors[static_cast<size_t>(index)] = blockColor;
}

ColorCounts PipeMapElement::GetForcedBlockColorsCount() const {
  ColorCounts counts;
  for (const BlockColor color : _blocksColors) {
    if (color != BlockColor::None) counts.Add(color, 1);
  }
  return counts;
}

std::unique_ptr<MapElement> MapElementsFactory::Create(MapElement::Type type) {
  switch (type) {
    case MapElement::Type::Barrel:
      return std::make_unique<BarrelMapElement>();
    case MapElement::Type::Ice:
      return std::make_unique<IceMapElement>();
    case MapElement::Type::Pipe:
      return std::make_unique<PipeMapElement>();
    case MapElement::Type::Glue:
      return std::make_unique<GlueMapElement>();
    default:
      return std::make_unique<EmptyMapElement>();
  }
}

}  // namespace quillmoor
