#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// Levels that are played in place of others.
class LevelSwapperRemoteConfig {
 public:
  std::string swappedLevels;  // see `LevelSwapper`
  FIELDS(swappedLevels)
};

}  // namespace quillmoor
