#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The newer set of sounds.
class AudioRemoteConfig {
 public:
  bool isNewAudioEnabled = false;
  FIELDS(isNewAudioEnabled)
};

}  // namespace quillmoor
