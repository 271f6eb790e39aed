#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows the player that something is not possible now: the object shakes from side to side, with a low
/// sound.
class RefusalShake {
 public:
  static void Show(engine::SceneObject& object);
};

}  // namespace quillmoor
