#include "game/ui/camera/CameraPreset.h"

#include "engine/world/Camera.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CameraPreset, Component, fieldOfView)

Task<> CameraPreset::ApplyTo(Ref<Camera> camera, float duration, Ease ease) {
  SceneTransform& view = camera->Transform();
  if (duration <= 0) {
    view.SetPosition(Transform().Position());
    view.SetRotation(Transform().Rotation());
    camera->fieldOfView = fieldOfView;
    co_return;
  }
  view.MoveTo(Transform().Position(), duration).Ease(ease).Play();
  view.TurnTo(Transform().Rotation(), duration).Ease(ease).Play();
  camera->FieldOfViewTo(fieldOfView, duration).Ease(ease).Play();
  co_await Seconds(duration);
  co_await NextFrame();
}

}  // namespace quillmoor
