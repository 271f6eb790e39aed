#pragma once

#include "engine/time/Device.h"

namespace quillmoor {

/// The game's clock.
class TrustedTime {
 public:
  static engine::DateTime datetimeUTC() { return engine::Device::UtcNow(); }
  static engine::DateTime datetimeLocal() { return engine::Device::LocalNow(); }
};

}  // namespace quillmoor
