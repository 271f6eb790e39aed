#include "game/ui/controls/BannerMargin.h"

#include "engine/ui/Box.h"
#include "game/shop/ads/BannerController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BannerMargin, Component)

void BannerMargin::OnEnable() {
  MakeRoom(BannerController::Height());
}

void BannerMargin::Update() {
  MakeRoom(BannerController::NextRoom(_height));
}

void BannerMargin::MakeRoom(float height) {
  if (height == _height) return;
  Box& box = *Owner().Find<Box>();
  box.padding.bottom += height - std::exchange(_height, height);
  box.Changed();
}

}  // namespace quillmoor
