#pragma once

#include <algorithm>
#include <string>

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Random.h"

namespace quillmoor {

/// A range of numbers.
struct RangeFloat {
  float minimum = 0, maximum = 0;
  FIELDS(minimum, maximum)

  float range() const { return maximum - minimum; }
  float random() const { return engine::Random::Number(minimum, maximum); }
  float Clamp(float value) const { return value < minimum ? minimum : std::min(value, maximum); }
  /// Interpolates from `minimum` at 0 to `maximum` at 1.
  float Lerp(float normValue) const { return minimum + std::clamp(normValue, 0.0f, 1.0f) * range(); }
  float InverseLerp(float value) const {
    return range() == 0 ? 0 : std::clamp((value - minimum) / range(), 0.0f, 1.0f);
  }
  std::string ToString() const { return engine::Format("[{},{}]", minimum, maximum); }
};

}  // namespace quillmoor
