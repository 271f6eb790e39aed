#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The variant without an end-of-game popup, in which extra spaces are a booster of another kind.
class NoEgpRemoteConfig {
 public:
  bool isEnabled = false;
  int newBoosterMultiplier = 3;
  FIELDS(isEnabled, newBoosterMultiplier)
};

}  // namespace quillmoor
