#include "game/shop/ads/prize/SuperVideo.h"

#include "game/shop/ads/prize/SuperRVManager.h"

namespace quillmoor {

COMPONENT(SuperVideo, MenuPopup)

bool SuperVideo::IsDue() {
  return SuperRVManager::IsRvAvailable() && SuperRVManager::GetCurrentReward();
}

}  // namespace quillmoor
