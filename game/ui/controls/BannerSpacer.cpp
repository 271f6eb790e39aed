#include "game/ui/controls/BannerSpacer.h"

#include "game/shop/ads/BannerController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BannerSpacer, Component)

bool BannerSpacer::HasMadeRoom() const {
  return _height >= BannerController::Height();
}

void BannerSpacer::OnEnable() {
  MakeRoom(BannerController::Height());
}

void BannerSpacer::Update() {
  const float height = BannerController::NextRoom(_height);
  if (height != _height) MakeRoom(height);
}

void BannerSpacer::MakeRoom(float height) {
  _height = height;
  Transform().SetLocalPosition(_initialPosition + Vector3(0, height, 0));
}

}  // namespace quillmoor
