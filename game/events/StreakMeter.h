#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// A dial whose needle tells how much the player's row of won levels brings: `<streak-meter angles="60 20 -20
/// -60"/>` names the needle's angle for each step of the row; the last one stays for all longer ones.
class StreakMeter : public engine::Component {
  WIRED
 public:
  void SetStreak(int streak);
  /// Swings there.
  engine::Task<> SetStreakAnimation(int streak);

 private:
  float GetAngleForStreak(int streak) const;

  engine::Ref<engine::SceneObject> rectArrow;
  std::vector<float> angleForMultiplier{0};
  float durationArrowSwing = 1;
  engine::Ease easeArrowSwing = engine::Ease::OutBack;
  engine::CancelSource _swinging{*this};
};

}  // namespace quillmoor
