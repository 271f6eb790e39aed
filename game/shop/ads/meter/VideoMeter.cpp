#include "game/shop/ads/meter/VideoMeter.h"

#include "game/shop/ads/meter/RVMeterManager.h"
#include "game/ui/View.h"

namespace quillmoor {

COMPONENT(VideoMeter, MenuWindow)

bool VideoMeter::IsDue() {
  return RVMeterManager::Instance()->CanShowRvMeter();
}

void VideoMeter::Show(const PopupParameters& parameters) {
  const auto* onClose = parameters.Find<engine::Action<>>(View::PARAM_ON_CLOSE);
  RVMeterManager::Instance()->OpenPopup(onClose ? *onClose : engine::Action<>());
}

}  // namespace quillmoor
