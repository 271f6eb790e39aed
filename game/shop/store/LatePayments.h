#pragma once

#include <set>
#include <string>

#include "engine/Scene.h"
#include "game/data/records/SalesData.h"

namespace quillmoor {

/// Payments for what the player has asked for before the game was started anew. The goods are the player's
/// already, but the screen that sold them has gone, so the menu shows them.
class LatePayments : public engine::Component {
  WIRED
 public:
  void OnAsked(const Sale& sale) { _asked.insert(sale.productId); }
  void OnPaid(const Sale& sale);
  /// All that is still to be shown, in one bundle, once.
  static ShopBundle Take();

 private:
  engine::Task<> ShowInMenu();

  std::set<std::string> _asked;  // since the start
  ShopBundle _unseen;
};

}  // namespace quillmoor
