#include "game/levels/CameraLoader.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CameraLoader, Component, _mainMode, _busMode)

void CameraLoader::Setup(bool isBusMode, bool immediate) {
  const float depth = DepthOf(isBusMode);
  if (immediate) {
    const Vector3 place = Transform().LocalPosition();
    Transform().SetLocalPosition({place.x, place.y, depth});
  } else {
    Transform().MoveLocalZTo(depth, 0.5f).Ease(Ease::InOutSine).Play();
  }
}

}  // namespace quillmoor
