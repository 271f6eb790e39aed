#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// A hint that points at the boosters when the tray fills up.
class BoosterHintRemoteConfig {
 public:
  bool enabled = false;
  FIELDS(enabled)
};

}  // namespace quillmoor
