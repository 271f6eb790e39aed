#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Retries of a lost stage.
class RetryRemoteConfig {
 public:
  int initialRetries = 3;
  FIELDS(initialRetries)
};

}  // namespace quillmoor
