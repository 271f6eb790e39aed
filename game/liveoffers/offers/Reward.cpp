#include "game/liveoffers/offers/Reward.h"

#include <algorithm>

#include "engine/Format.h"

namespace zephro::offers {

void Reward::SetupItems(const std::vector<Item>& known) {
  for (ItemToQuantity& line : items) {
    const auto found = std::ranges::find(known, line.itemId, &Item::id);
    line.item = found == known.end() ? Item() : *found;
  }
}

std::string Reward::Name() const {
  std::string name;
  for (const ItemToQuantity& line : items) {
    if (!name.empty()) name += "_";
    name += line.item.name;
    if (line.quantity > 0) name += "-" + engine::ToText(line.quantity);
  }
  return name;
}

}  // namespace zephro::offers
