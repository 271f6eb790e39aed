#include "game/events/piggyrace/PiggyRoadCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/world/Camera.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PiggyRoadCamera, Component, camera, arm, cameraSmoothTime, cameraMaxSpeed, cameraScrollDeceleration,
          pyramidDistIntoSegment, cameraDistToPyramidBeforeRaising, cameraPyramidYOffset, cameraPitch,
          cameraPyramidPitch, cameraFieldOfView, cameraPyramidFieldOfView, cameraZMin)

void PiggyRoadCamera::SetRoad(float end) {
  _end = end;
}

void PiggyRoadCamera::Place(float z) {
  const float from = _end - cameraDistToPyramidBeforeRaising;
  const float near = std::clamp((z - from) / std::max(1.0f, cameraZMax() - from), 0.0f, 1.0f);
  const float share = near * near * (3 - 2 * near);
  Transform().SetLocalPosition({0, share * cameraPyramidYOffset, z});
  arm->Transform().SetLocalAngles({std::lerp(cameraPitch, cameraPyramidPitch, share), 0, 0});
  camera->fieldOfView = std::lerp(cameraFieldOfView, cameraPyramidFieldOfView, share);
}

void PiggyRoadCamera::MoveCameraTo(float z) {
  _way.JumpTo(std::clamp(z, cameraZMin, cameraZMax()));
  Place(_way.value);
}

void PiggyRoadCamera::PanCameraTo(const Ref<SceneObject>& racer) {
  _cameraPlayerTarget = racer;
  _cameraState = CameraState::TrackingPlayer;
}

void PiggyRoadCamera::PanCameraTo(float z) {
  _cameraZTarget = z;
  _cameraState = CameraState::PanningToPosition;
}

void PiggyRoadCamera::LateUpdate() {
  const float frame = Clock::DeltaTime();
  if (_cameraState == CameraState::TrackingPlayer && _cameraPlayerTarget)
    _cameraZTarget = _cameraPlayerTarget->Transform().LocalPosition().z;
  if (_mouseDownViewPos && frame > 0) {
    _way.velocity = std::lerp(_way.velocity, std::exchange(_pulled, 0.0f) / frame, 0.4f);
  } else if (_cameraState == CameraState::FinishingScroll) {
    ContinueScroll(frame);
  } else if (_cameraState != CameraState::None) {
    _way.Step(std::clamp(_cameraZTarget, cameraZMin, cameraZMax()), cameraSmoothTime, cameraMaxSpeed, frame);
  }
  Place(_way.value);
}

void PiggyRoadCamera::ContinueScroll(float frame) {
  const float speed = std::max(0.0f, std::abs(_way.velocity) - cameraScrollDeceleration * frame);
  _way.velocity = std::copysign(speed, _way.velocity);
  _way.value = std::clamp(_way.value + _way.velocity * frame, cameraZMin, cameraZMax());
  if (speed == 0) _cameraState = CameraState::None;
}

std::optional<float> PiggyRoadCamera::RoadAt(Vector2 at) const {
  const Lens lens = camera->Lens();
  const Ray ray = lens.RayAt(lens.area.min + at * lens.area.Size());
  const SceneTransform& road = Owner().Parent()->Transform();
  if (ray.direction.y > -0.05f) return std::nullopt;
  return road.ToLocal(ray.At((road.Position().y - ray.start.y) / ray.direction.y)).z;
}

void PiggyRoadCamera::OnMouseDown(Vector2 at) {
  if (!cameraAllowTouch) return;
  _mouseDownViewPos = at;
  _pulled = _way.velocity = 0;
  _cameraState = CameraState::None;
}

void PiggyRoadCamera::OnMouseMove(Vector2 at) {
  if (!_mouseDownViewPos) return;
  const std::optional<float> from = RoadAt(*_mouseDownViewPos), to = RoadAt(at);
  _mouseDownViewPos = at;
  if (!from || !to) return;
  // Move the camera so that the same point of the road stays under the finger.
  const float z = std::clamp(_way.value + *from - *to, cameraZMin, cameraZMax());
  _pulled += z - _way.value;
  _way.value = z;
  Place(z);
}

void PiggyRoadCamera::OnMouseUp() {
  if (!_mouseDownViewPos) return;
  _mouseDownViewPos.reset();
  _cameraState = CameraState::FinishingScroll;
}

}  // namespace quillmoor
