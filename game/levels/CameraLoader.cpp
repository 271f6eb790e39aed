#include "game/levels/CameraLoader.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CameraLoader, Component, _mainMode, _busMode, _view)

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
  constexpr int kUsualColumns = 8;
  if (columns <= kUsualColumns) return;
  // It goes back along its own view, so that the middle of the picture stays where it is.
  SceneTransform& view = _view->Transform();
  const Vector3 place = view.LocalPosition(), back = view.LocalRotation() * Vector3(0, 0, 1);
  const float further = static_cast<float>(columns + 1) / static_cast<float>(kUsualColumns + 1) - 1;
  view.SetLocalPosition(place + back * (further * place.y / back.y));
}

}  // namespace quillmoor
