#pragma once

#include <string>
#include <string_view>

namespace quillmoor {

/// What is new for the player and not looked at yet, by names such as "SeasonPass/Rewards/Claim". A name
/// stands for everything below it, too. Nothing of it is saved.
class Alerts {
 public:
  static void Set(std::string alertId);
  static bool Check(std::string_view alertId);
  /// With everything below it.
  static void Clear(std::string_view alertId);
};

}  // namespace quillmoor
