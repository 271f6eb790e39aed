#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// How fast the blocks walk.
class BlockSpeedRemoteConfig {
 public:
  int blockSpeed = 15;
  FIELDS(blockSpeed)
};

}  // namespace quillmoor
