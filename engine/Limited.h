#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace engine {

/// The nearest 32-bit number. Balances stop at their ends instead of turning over.
constexpr int32_t Limited(int64_t value, int32_t least = std::numeric_limits<int32_t>::min()) {
  return static_cast<int32_t>(std::clamp<int64_t>(value, least, std::numeric_limits<int32_t>::max()));
}
constexpr int32_t LimitedSum(int32_t a, int32_t b) {
  return Limited(int64_t{a} + b);
}

}  // namespace engine
