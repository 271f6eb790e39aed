#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Tells a player that something cannot be had now: it shakes its head, with a low sound.
class Refusal {
 public:
  static void Show(engine::SceneObject& object);
};

}  // namespace quillmoor
