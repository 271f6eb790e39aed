#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Fewer colours in a level that the player has lost many times.
class ColorReductionRemoteConfig {
 public:
  bool reduceColorsAfterAttempts = false;
  int attempts = 20;  // the player must have tried more often than this
  FIELDS(reduceColorsAfterAttempts, attempts)
};

}  // namespace quillmoor
