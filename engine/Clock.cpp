#include "engine/Clock.h"

#include <algorithm>

namespace engine {

void Clock::SetScale(float scale) {
  _scale = std::clamp(scale, 0.0f, 100.0f);
}

void Clock::Reset() {
  _frame = _realFrame = 0;
  _scale = 1;
  _now = _realNow = 0;
  _frameCount = 0;
}

void Clock::Advance(float seconds) {
  _realFrame = std::max(0.0f, seconds);
  _frame = _realFrame * _scale;
  _realNow += _realFrame;
  _now += _frame;
  ++_frameCount;
}

}  // namespace engine
