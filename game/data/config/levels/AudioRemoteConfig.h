#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Switches between the older and the newer set of sounds.
class AudioRemoteConfig {
 public:
  bool isNewAudioEnabled = false;
  FIELDS(isNewAudioEnabled)
};

}  // namespace quillmoor
