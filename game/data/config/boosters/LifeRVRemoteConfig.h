#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// A life for a rewarded video.
class LifeRVRemoteConfig {
 public:
  bool enableLifeRV = false;
  FIELDS(enableLifeRV)
};

}  // namespace quillmoor
