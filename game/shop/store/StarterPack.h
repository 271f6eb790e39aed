#pragma once

#include <optional>
#include <string>

#include "game/data/records/SalesData.h"

namespace quillmoor {

/// The pack for new players, which everybody can buy once.
class StarterPack {
 public:
  static constexpr const char* kProductId = "quillmoor.starter";
  /// None when nobody sells it now.
  static std::optional<Sale> Find();
  /// The publisher's shop may sell it under another id.
  static bool Is(const std::string& productId);
  static bool IsBought();
  static void SetBought();
};

}  // namespace quillmoor
