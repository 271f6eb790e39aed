#include "game/ui/motion/world/ScaleFromCamDist.h"

#include <algorithm>

#include "engine/world/Camera.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ScaleFromCamDist, Component, useClosestCam, distScaler)

void ScaleFromCamDist::Start() {
  _startScale = Transform().LocalScale();
  _cam = Camera::Main();
  if (!useClosestCam) return;
  const auto distance = [this](const Ref<Camera>& camera) {
    return glm::distance(camera->Transform().Position(), Transform().Position());
  };
  const std::vector<Ref<Camera>> cameras = FindAll<Camera>();
  const auto closest = std::ranges::min_element(cameras, {}, distance);
  if (closest != cameras.end()) _cam = *closest;
}

void ScaleFromCamDist::LateUpdate() {
  if (!_cam || distScaler <= 0) return;
  const float distance = glm::distance(_cam->Transform().Position(), Transform().Position());
  Transform().SetLocalScale(_startScale * (distance / distScaler));
}

}  // namespace quillmoor
