#include "game/shop/ads/noads/NoAdsAfterLevel.h"

#include "game/shop/ads/noads/NoAdsAfterFsController.h"

namespace quillmoor {

COMPONENT(NoAdsAfterLevel, MenuPopup)

bool NoAdsAfterLevel::IsDue() {
  return NoAdsAfterFsController::ShouldShowNoAdsAfterFs() ||
         NoAdsAfterFsController::ShouldShowNoAdsBeforeFs();
}

}  // namespace quillmoor
