#include "game/shop/ads/BannerLeaves.h"

#include "game/shop/ads/BannerController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BannerLeaves, MenuStep)

Task<bool> BannerLeaves::Run(Ref<PopupQueue>) {
  BannerController::Hide();
  co_return false;
}

}  // namespace quillmoor
