#include "game/ui/motion/world/FaceCamera.h"

#include "engine/world/Camera.h"

namespace quillmoor {

using namespace engine;

COMPONENT(FaceCamera, Component, reverseDirection, appearFlat, samePosY, camera)

Ref<Camera> FaceCamera::cameraToFace() const {
  return camera ? camera : Camera::Main();
}

void FaceCamera::LateUpdate() {
  const Ref<Camera> seen = cameraToFace();
  if (!seen) return;
  if (appearFlat) {
    Transform().SetLocalRotation(seen->Transform().Rotation());
    if (reverseDirection) Transform().SetLocalAngles(-Transform().LocalAngles());
    return Transform().SetRotation(Transform().LocalRotation());
  }
  const Vector3 place = Transform().Position();
  Vector3 way = seen->Transform().Position() - place;
  if (reverseDirection) way = -way;
  if (samePosY) way.y = 0;
  if (glm::length(way) > 0) Transform().LookAt(place + way);
}

}  // namespace quillmoor
