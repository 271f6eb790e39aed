#include "game/events/Arrivals.h"

#include <algorithm>
#include <cmath>

#include "engine/Random.h"

namespace quillmoor {

float Arrivals::Pause(float frequency) {
  const float wait = -std::log(std::max(engine::Random::Number(0, 1), 0.01f));
  return std::min(wait, 1.0f) / frequency;
}

}  // namespace quillmoor
