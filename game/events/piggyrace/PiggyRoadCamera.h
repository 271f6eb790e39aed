#pragma once

#include "engine/Approach.h"
#include "engine/Scene.h"

namespace engine {
class Camera;
}

namespace quillmoor {

/// Carries the camera along the piggy race's road. It follows a racer, or the finger that pulls the road, and
/// looks up when the podiums come near. Its own z counts along the road.
class PiggyRoadCamera : public engine::Component {
  WIRED
 public:
  /// From `end` on the road leads to the podiums.
  void SetRoad(float end);
  float cameraZCurrent() const { return _way.value; }
  float cameraZMax() const { return _end + pyramidDistIntoSegment; }
  void MoveCameraTo(float z);
  void PanCameraTo(const engine::Ref<engine::SceneObject>& racer);
  void PanCameraTo(float z);

  // A finger on the picture, whose corners are (0, 0) and (1, 1).
  void OnMouseDown(engine::Vector2 at);
  void OnMouseMove(engine::Vector2 at);
  void OnMouseUp();

  bool cameraAllowTouch = true;

 protected:
  void LateUpdate() override;

 private:
  enum class CameraState { None, TrackingPlayer, PanningToPosition, FinishingScroll };
  /// Where on the road it points; none above the horizon.
  std::optional<float> RoadAt(engine::Vector2 at) const;
  void Place(float z);
  void Coast(float frame);

  engine::Ref<engine::Camera> camera;
  engine::Ref<engine::SceneObject> arm;  // turns the camera round the point that it looks at
  float cameraSmoothTime = 0.6f, cameraMaxSpeed = 260, cameraScrollDeceleration = 260;
  float pyramidDistIntoSegment = 5, cameraDistToPyramidBeforeRaising = 10, cameraPyramidYOffset = 10;
  float cameraPitch = 27, cameraPyramidPitch = 17;
  float cameraFieldOfView = 26, cameraPyramidFieldOfView = 24;
  float cameraZMin = 0;

  float _end = 0;
  CameraState cameraState = CameraState::None;
  engine::Approach<float> _way;
  float cameraZTarget = 0;
  engine::Ref<engine::SceneObject> cameraPlayerTarget{engine::Optional};
  std::optional<engine::Vector2> mouseDownViewPos;
  float _pulled = 0;  // in this frame
};

}  // namespace quillmoor
