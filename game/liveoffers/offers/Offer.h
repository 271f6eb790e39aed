#pragma once

#include "game/liveoffers/offers/Feature.h"

namespace zephro::offers {

/// A single offer: some goods at one price.
class Offer : public Feature {
 public:
  Reward reward;
  MORE_FIELDS(Feature, reward)

  /// Null when the publisher has sent none.
  const std::shared_ptr<IPurchasable>& Price() const { return _price; }
  void SetPrice(std::shared_ptr<IPurchasable> price);

  std::string FindMistake() const override;
  void SetupItems(const std::vector<Item>& items) override { reward.SetupItems(items); }
  const Reward* GetReward() const override { return &reward; }
  std::optional<Transaction> ToTransaction() const override;
  std::vector<std::shared_ptr<IPurchasable>> Prices() const override { return {_price}; }

 private:
  std::shared_ptr<IPurchasable> _price;
};

}  // namespace zephro::offers
