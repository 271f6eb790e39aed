#include "game/ui/controls/BannerSpacer.h"

#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BannerSpacer, Component)

void BannerSpacer::OnEnable() {
  Transform().SetLocalPosition(_initialPosition + Vector3(0, services::Tidewell::BannerHeight(), 0));
}

}  // namespace quillmoor
