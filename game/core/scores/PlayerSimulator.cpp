#include "game/core/scores/PlayerSimulator.h"

#include <algorithm>
#include <cmath>

#include "engine/Arithmetic.h"

namespace quillmoor {

using namespace engine;

int32_t PlayerSimulator::Simulate(int32_t scoreStart, float hourlyRate, TimeSpan duration, float luck) {
  const float gain = Gain(hourlyRate, duration, luck);
  return ToInt<int32_t>(static_cast<double>(scoreStart) + std::floor(gain));
}

float PlayerSimulator::Gain(float hourlyRate, TimeSpan duration, float luck) {
  if (duration <= TimeSpan()) return 0;
  // The values of `luck` for a gain one standard deviation below and above the expected one. The gain never
  // goes further.
  constexpr float kLow = 0.16f, kMiddle = 0.5f, kHigh = 0.84f;
  const float expected = std::max(0.0f, static_cast<float>(duration.TotalHours()) * hourlyRate);
  const float spread = std::sqrt(expected);
  const float low = std::max(expected - spread, 0.0f), high = expected + spread;
  const auto fraction = [luck](float from, float to) {
    return std::clamp((luck - from) / (to - from), 0.0f, 1.0f);
  };
  return luck < kMiddle ? std::lerp(low, expected, fraction(kLow, kMiddle))
                        : std::lerp(expected, high, fraction(kMiddle, kHigh));
}

}  // namespace quillmoor
