#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"

namespace zephro::offers {

/// Something that offers can hold, by the publisher's own id. The game knows it by its name.
struct Item {
  std::string id, name;
  FIELDS(id, name)
};

struct ItemToQuantity {
  std::string itemId;
  int quantity = 0;
  Item item;  // without a name when the publisher's list of items lacks it
  FIELDS(itemId, quantity, item)
};

/// The goods of an offer.
class Reward {
 public:
  void SetupItems(const std::vector<Item>& items);
  /// "coins-100_undo-2", as the reports call it.
  std::string Name() const;

  std::string hashId;
  std::vector<ItemToQuantity> items;
  FIELDS(hashId, items)
};

}  // namespace zephro::offers
