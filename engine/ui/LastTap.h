#pragma once

#include "engine/ui/Input.h"

namespace engine {

/// Whoever taps on at one place means what they have seen there. What has just come is not pressed: a window,
/// what it has moved, or what lies beneath one that has gone. Times are real seconds.
class LastTap {
 public:
  /// Asked for each tap. False when it can only be meant for what was there before.
  static bool IsHeard(Vector2 place, double time);
  /// It was none after all.
  static void Forget();
  /// It is done, and quick taps that follow there are meant for the same.
  static void End();
  static bool HasHit(const TouchTarget& button);
  /// When the quick taps began that go on at one place, heard or not; now if there are none.
  static double TappingSince();
};

}  // namespace engine
