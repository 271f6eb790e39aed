#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class TreasureIslandPlatformUI;

/// Tile of the map, with one or more stages in order.
class TreasureIslandTileUI : public engine::Component {
  REFLECTED
 public:
  const std::vector<engine::Ref<TreasureIslandPlatformUI>>& GetPlatforms() const { return _platforms; }
  /// Returns the distance from the start of this tile to the start of the next one.
  float Length() const { return _length; }

 private:
  std::vector<engine::Ref<TreasureIslandPlatformUI>> _platforms;
  float _length = 520;
};

}  // namespace quillmoor
