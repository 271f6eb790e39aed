#pragma once

#include "engine/Scene.h"

namespace engine {
class Camera;
}

namespace quillmoor {

/// Grows with its distance from the camera, so that it looks equally large from everywhere.
class ScaleFromCamDist : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
  void LateUpdate() override;

 private:
  bool useClosestCam = false;
  float distScaler = 10;  // the distance at which it has its own size
  engine::Vector3 _startScale{1};
  engine::Ref<engine::Camera> _cam{engine::Optional};
};

}  // namespace quillmoor
