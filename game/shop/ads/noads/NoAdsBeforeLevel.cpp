#include "game/shop/ads/noads/NoAdsBeforeLevel.h"

#include "game/shop/ads/noads/NoAdsAfterFsController.h"

namespace quillmoor {

COMPONENT(NoAdsBeforeLevel, MenuPopup)

bool NoAdsBeforeLevel::IsDue() {
  return NoAdsAfterFsController::ShouldShowNoAdsBeforeFs();
}

}  // namespace quillmoor
