#pragma once

#include <string>
#include <vector>

#include "game/shop/endless/SpecialSaleItemInfo.h"

namespace quillmoor {

/// The steps of an endless offer, as the publisher writes them: `[{…}, {…}]`, or
/// `{"list": [{…}], "loopingItems": [{…}]}` for a chain whose last steps come again and again.
class EndlessChain {
 public:
  /// Leaves out steps that nobody could take, and names the offer in the log.
  static EndlessChain Read(const std::string& rewards, const std::string& offerId);

  bool empty() const { return list.empty(); }
  int count() const { return static_cast<int>(list.size()); }
  bool HasEnd() const { return loopingItems.empty(); }
  /// Null behind the last step.
  const SpecialSaleItemInfo* GetItemsByTier(int tier) const;
  /// Null when none sells it.
  const SpecialSaleItemInfo* FindProduct(const std::string& productId) const;

  std::vector<SpecialSaleItemInfo> list, loopingItems;
  FIELDS(list, loopingItems)
};

}  // namespace quillmoor
