#pragma once

#include "engine/Scene.h"

namespace engine {
class Camera;
}

namespace quillmoor {

/// Position, rotation and field of view that a camera can take over.
class CameraPreset : public engine::Component {
  REFLECTED
 public:
  /// Moves the camera there. Completes when it has arrived; at once if `duration` is 0.
  engine::Task<> ApplyTo(engine::Ref<engine::Camera> camera, float duration, engine::Ease ease);

 private:
  float fieldOfView = 30;
};

}  // namespace quillmoor
