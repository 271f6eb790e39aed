#pragma once

#include "engine/Scene.h"

namespace engine {
class Camera;
}

namespace quillmoor {

/// Scales its object with its distance from the camera, so that it always looks equally large.
class ScaleFromCamDist : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
  void LateUpdate() override;

 private:
  bool useClosestCam = false;
  float distScaler = 10;  // distance at which the object has its original scale
  engine::Vector3 _startScale{1};
  engine::Ref<engine::Camera> _cam{engine::Optional};
};

}  // namespace quillmoor
