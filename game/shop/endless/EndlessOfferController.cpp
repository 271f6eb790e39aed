#include "game/shop/endless/EndlessOfferController.h"

#include "game/data/PlayerProfile.h"
#include "game/shop/endless/EndlessOffersManager.h"

namespace quillmoor {

namespace {
EndlessOffersData& Progress() {
  return PlayerProfile::Instance().endlessOffersData();
}
}  // namespace

void EndlessOfferController::Save() {
  if (PlayerProfile::Instance().dataInitialized) PlayerProfile::Instance().Write(Progress()).Forget();
}

void EndlessOfferController::EndlessOfferStart(const std::string& id, const std::string& rewards) {
  Progress().runningEndlessOffer = id;
  Progress().runningEndlessOfferRewards = rewards;
  Save();
}

void EndlessOfferController::EndlessOfferAddTier(int amount) {
  Progress().currentTier += amount;
  Save();
}

void EndlessOfferController::EndlessOfferReset() {
  Progress().Reset();
  Save();
}

void EndlessOfferController::EndlessOfferUpdateTimeSince(int64_t time) {
  Progress().lastSeenDate = time;
  Save();
}

void EndlessOfferController::EndlessOfferLastItemReached() {
  Progress().lastItemReached = true;
  Save();
}

bool EndlessOfferController::IsCurrentTierFree() const {
  const SpecialSaleItemInfo* step = EndlessOffersManager::CurrentStep();
  return step && step->type == PurchaseType::Free;
}

}  // namespace quillmoor
