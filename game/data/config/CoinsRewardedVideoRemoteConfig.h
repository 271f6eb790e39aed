#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Free coins for a video.
class CoinsRewardedVideoRemoteConfig {
 public:
  bool isEnabled = false;
  int unlockLevel = 45;
  FIELDS(isEnabled, unlockLevel)
};

}  // namespace quillmoor
