#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The tray points at the boosters when it fills up.
class BoosterHintRemoteConfig {
 public:
  bool enabled = false;
  FIELDS(enabled)
};

}  // namespace quillmoor
