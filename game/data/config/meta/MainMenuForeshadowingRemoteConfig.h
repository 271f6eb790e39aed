#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Whether the menu shows features that are still locked.
class MainMenuForeshadowingRemoteConfig {
 public:
  bool enabled = false;
  FIELDS(enabled)
};

}  // namespace quillmoor
