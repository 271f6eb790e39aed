#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// More moods and movements of the blocks.
class GameFeelv2RemoteConfig {
 public:
  bool isGameFeelv2Enabled = false;
  FIELDS(isGameFeelv2Enabled)
};

}  // namespace quillmoor
