#include "game/levels/CameraLoader.h"

#include <algorithm>

namespace quillmoor {

using namespace engine;

COMPONENT(CameraLoader, Component, _mainMode, _busMode, _view, _frame)

namespace {

/// What fills the screen at the usual distance.
constexpr int kUsualColumns = 8, kUsualRows = 9;

}  // namespace

void CameraLoader::Setup(bool isBusMode, bool immediate) {
  const float depth = DepthOf(isBusMode);
  if (immediate) {
    const Vector3 place = Transform().LocalPosition();
    Transform().SetLocalPosition({place.x, place.y, depth});
  } else {
    Transform().MoveLocalZTo(depth, 0.5f).Ease(Ease::InOutSine).Play();
  }
}

void CameraLoader::FitWidth(int columns) {
  if (columns <= kUsualColumns) return;
  // It goes back along its own view, so that the middle of the picture stays where it is.
  SceneTransform& view = _view->Transform();
  const Vector3 place = view.LocalPosition(), back = view.LocalRotation() * Vector3(0, 0, 1);
  const float further = static_cast<float>(columns + 1) / static_cast<float>(kUsualColumns + 1) - 1;
  view.SetLocalPosition(place + back * (further * place.y / back.y));
}

void CameraLoader::ComeNearer(int columns, int rows) {
  constexpr int kMostColumns = 5;
  constexpr float kNearest = 0.71f;
  if (columns > kMostColumns) return;
  const float wide = static_cast<float>(columns + 1) / (kUsualColumns + 1);
  const float high = static_cast<float>(rows + 1) / (kUsualRows + 1);
  _distance = std::clamp(std::max(wide, high), kNearest, 1.0f);
  SceneTransform& view = _view->Transform();
  const Vector3 eye = view.Position(), back = view.Rotation() * Vector3(0, 0, 1);
  _middle = eye - back * (eye.y / back.y);
  view.SetPosition(Blend(_middle, eye, _distance));
  for (const Ref<SceneObject>& object : _frame) KeepOnScreen(*object);
}

void CameraLoader::KeepOnScreen(SceneObject& object) const {
  SceneTransform& transform = object.Transform();
  const Vector3 place = transform.Position(), middle(place.x, _middle.y, _middle.z);
  transform.SetPosition(Blend(middle, place, _distance));
  transform.SetLocalScale(transform.LocalScale() * _distance);
}

}  // namespace quillmoor
