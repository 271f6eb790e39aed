#include "game/data/records/EndlessOffersData.h"

#include "engine/Log.h"
#include "game/shop/EndlessOffersManager.h"

namespace quillmoor {

void EndlessOffersData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const EndlessOffersData*>(&other);
  if (!copy) return engine::Log::Error("[EndlessOffersData] Failed to cast other");
  const bool isSameOffer = runningEndlessOffer == copy->runningEndlessOffer;
  if (!isSameOffer && !EndlessOffersManager::IsOfferActive(copy->runningEndlessOffer)) return;
  const bool isMineOver = !isSameOffer && !EndlessOffersManager::IsOfferActive(runningEndlessOffer);
  if (isMineOver || copy->lastSeenDate > lastSeenDate) *this = *copy;
}

void EndlessOffersData::Reset() {
  currentTier = 0;
  runningEndlessOffer.clear();
  runningEndlessOfferRewards.clear();
  lastSeenDate = 0;
  lastItemReached = false;
}

}  // namespace quillmoor
