#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The menu shows what is still locked.
class MainMenuForeshadowingRemoteConfig {
 public:
  bool enabled = false;
  FIELDS(enabled)
};

}  // namespace quillmoor
