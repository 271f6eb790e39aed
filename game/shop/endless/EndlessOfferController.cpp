#include "game/shop/endless/EndlessOfferController.h"

#include "game/data/PlayerProfile.h"
#include "game/shop/endless/EndlessOffersManager.h"

namespace quillmoor {

namespace {
EndlessOffersData& Run() {
  return PlayerProfile::Instance().endlessOffersData();
}
}  // namespace

void EndlessOfferController::Save() {
  if (PlayerProfile::Instance().dataInitialized) PlayerProfile::Instance().Write(Run()).Forget();
}

void EndlessOfferController::EndlessOfferStart(const std::string& id, const std::string& rewards) {
  Run().runningEndlessOffer = id;
  Run().runningEndlessOfferRewards = rewards;
  Save();
}

void EndlessOfferController::EndlessOfferAddTier(int amount) {
  Run().currentTier += amount;
  Save();
}

void EndlessOfferController::EndlessOfferReset() {
  Run().Reset();
  Save();
}

void EndlessOfferController::EndlessOfferUpdateTimeSince(int64_t time) {
  Run().lastSeenDate = time;
  Save();
}

void EndlessOfferController::EndlessOfferLastItemReached() {
  Run().lastItemReached = true;
  Save();
}

bool EndlessOfferController::IsCurrentTierFree() const {
  const SpecialSaleItemInfo* step = EndlessOffersManager::CurrentStep();
  return step && step->type == PurchaseType::Free;
}

}  // namespace quillmoor
