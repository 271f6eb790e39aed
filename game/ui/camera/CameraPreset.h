#pragma once

#include "engine/Scene.h"

namespace engine {
class Camera;
}

namespace quillmoor {

/// A place from which a camera can look: where the object stands, how it is turned, and how wide the view is.
class CameraPreset : public engine::Component {
  REFLECTED
 public:
  /// Ends when the camera has arrived; without a duration at once.
  engine::Task<> ApplyTo(engine::Ref<engine::Camera> camera, float duration, engine::Ease ease);

 private:
  float fieldOfView = 30;
};

}  // namespace quillmoor
