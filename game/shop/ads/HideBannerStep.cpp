#include "game/shop/ads/HideBannerStep.h"

#include "game/shop/ads/BannerController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(HideBannerStep, MenuStep)

Task<bool> HideBannerStep::Run(Ref<PopupQueue>) {
  BannerController::Hide();
  co_return false;
}

}  // namespace quillmoor
