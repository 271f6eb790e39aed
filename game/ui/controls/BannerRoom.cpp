#include "game/ui/controls/BannerRoom.h"

#include "engine/ui/Box.h"
#include "game/shop/ads/BannerController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BannerRoom, Component)

void BannerRoom::OnEnable() {
  MakeRoom(BannerController::Height());
}

void BannerRoom::Update() {
  MakeRoom(BannerController::NextRoom(_height));
}

void BannerRoom::MakeRoom(float height) {
  if (height == _height) return;
  Box& box = *Owner().Find<Box>();
  box.padding.bottom += height - std::exchange(_height, height);
  box.Changed();
}

}  // namespace quillmoor
