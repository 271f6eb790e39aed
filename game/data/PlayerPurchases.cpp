#include "game/data/PlayerPurchases.h"

#include <algorithm>

#include "game/data/BaseDataStorage.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

/// While the coins are not there, nobody may pay: the purchase counts as paid out here and is refused by
/// `Add`, so that the store asks again.
bool PlayerPurchases::Has(const std::string& transactionId) const {
  PlayerProfile& profile = PlayerProfile::Instance();
  const auto& paid = profile.currencyData().transactions;
  return !profile.dataInitialized || std::ranges::find(paid, transactionId) != paid.end();
}

bool PlayerPurchases::Add(const std::string& transactionId) {
  PlayerProfile& profile = PlayerProfile::Instance();
  if (!profile.dataInitialized) return false;
  if (!Has(transactionId)) profile.currencyData().transactions.push_back(transactionId);
  profile.Write(profile.currencyData()).Forget();
  return BaseDataStorage::WriteQueuedAtOnce();
}

}  // namespace quillmoor
