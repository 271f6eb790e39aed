#include "game/events/StreakMeter.h"

#include <algorithm>

namespace quillmoor {

using namespace engine;

COMPONENT(StreakMeter, Component, rectArrow, angleForMultiplier, durationArrowSwing, easeArrowSwing)

float StreakMeter::GetAngleForStreak(int streak) const {
  const auto last = static_cast<int>(angleForMultiplier.size()) - 1;
  return last < 0 ? 0 : angleForMultiplier[static_cast<size_t>(std::clamp(streak, 0, last))];
}

void StreakMeter::SetStreak(int streak) {
  _swinging.Cancel();
  rectArrow->Transform().SetLocalAngles({0, 0, GetAngleForStreak(streak)});
}

Task<> StreakMeter::SetStreakAnimation(int streak) {
  co_await CancelledBy(_swinging.Restart());
  co_await rectArrow->Transform()
      .TurnTo({0, 0, GetAngleForStreak(streak)}, durationArrowSwing)
      .Ease(easeArrowSwing);
}

}  // namespace quillmoor
