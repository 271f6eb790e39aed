#include "game/ui/controls/BannerRoom.h"

#include "engine/ui/Box.h"
#include "game/shop/ads/noads/BannerNoAdsController.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BannerRoom, Component)

void BannerRoom::Update() {
  const float height = services::Tidewell::BannerHeight() + BannerNoAdsController::Height();
  if (height == _height) return;
  Box& box = *Owner().Find<Box>();
  box.padding.bottom += height - std::exchange(_height, height);
  box.Changed();
}

}  // namespace quillmoor
