#include "game/ui/controls/BannerSpacer.h"

#include "engine/ui/Interface.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

COMPONENT(BannerSpacer, Component, _seconds)

bool BannerSpacer::HasRoom() {
  constexpr float kLeastHeight = 2200;  // in canvas units
  return !Interface::Exists() ||
         Interface::Current().Screen().y / Interface::Current().Unit() >= kLeastHeight;
}

void BannerSpacer::OnEnable() {
  _height = Tidewell::BannerHeight();
  Transform().SetLocalPosition(PlaceAbove(_height));
}

void BannerSpacer::Update() {
  const float height = Tidewell::BannerHeight();
  if (std::exchange(_height, height) == height) return;
  Transform().MoveLocalTo(PlaceAbove(height), _seconds).Ease(Ease::InOutQuad).Play();
}

}  // namespace quillmoor
