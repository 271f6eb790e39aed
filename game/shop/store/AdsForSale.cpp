#include "game/shop/store/AdsForSale.h"

#include "game/shop/ads/CPMManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

bool AdsForSale::CanBeRemoved() {
  return !services::Tidewell::IsPremium() && !CPMManager::IsNoRVsFSRemoved();
}

}  // namespace quillmoor
