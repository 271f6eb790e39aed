#include "game/data/config/boosters/EGPRemoteConfig.h"

#include <algorithm>

namespace quillmoor {

bool EGPRemoteConfig::Validate() const {
  if (!JsonRemoteConfig::Validate()) return false;
  const auto& prices = Config()->continuePrices;
  return !prices.empty() && std::ranges::all_of(prices, &ContinuePriceConfig::AreKnown);
}

}  // namespace quillmoor
