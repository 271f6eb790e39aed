#include "game/data/config/meta/HatsRemoteConfig.h"

#include <algorithm>
#include <limits>

#include "engine/Log.h"

namespace quillmoor {

int HatsRemoteConfig::GetPrice(std::string_view id) const {
  const size_t place = std::ranges::find(hatArray, id) - hatArray.begin();
  if (place == hatArray.size()) engine::Log::Information("No price for hat:  " + std::string(id));
  const bool isForSale = place < std::min(hatArray.size(), priceArray.size());
  return isForSale ? priceArray[place] : std::numeric_limits<int>::max();
}

}  // namespace quillmoor
