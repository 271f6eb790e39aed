#pragma once

#include "engine/ui/Input.h"

namespace engine {

/// Finds what lies at a point of the screen, in all canvases of this moment.
class TouchSearch {
 public:
  /// The front box that catches a tap there; none where taps reach the board.
  static Ref<Box> Touched(Vector2 place);
  /// The same for the eye: without the panes that only keep taps away for a while.
  static Ref<Box> Seen(Vector2 place);
  /// What would hear of a tap on this object, whether it is switched off or not.
  static Ref<TouchTarget> TargetOf(const SceneObject& object);
};

}  // namespace engine
