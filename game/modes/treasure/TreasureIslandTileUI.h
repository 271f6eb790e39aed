#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class TreasureIslandPlatformUI;

/// A piece of the way to the treasure with its stages, from the first to the last.
class TreasureIslandTileUI : public engine::Component {
  REFLECTED
 public:
  const std::vector<engine::Ref<TreasureIslandPlatformUI>>& GetPlatforms() const { return _platforms; }
  /// From its beginning to that of the next one.
  float Length() const { return _length; }

 private:
  std::vector<engine::Ref<TreasureIslandPlatformUI>> _platforms;
  float _length = 520;
};

}  // namespace quillmoor
