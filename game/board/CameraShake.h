#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Lets the whole picture tremble when something breaks.
class CameraShake {
 public:
  /// `direction` says how much each axis takes part.
  static void TriggerShake(float duration, float magnitude, engine::Vector3 direction, float delay);
};

}  // namespace quillmoor
