#pragma once

#include <string>
#include <string_view>

namespace quillmoor {

/// Alerts mark news that the player has not looked at yet. Their ids form a tree, such as
/// "SeasonPass/Rewards/Claim". They are not saved.
class Alerts {
 public:
  static void Set(std::string alertId);
  /// Returns true if the alert, or one below it, is set.
  static bool Check(std::string_view alertId);
  /// Clears the alert and all those below it.
  static void Clear(std::string_view alertId);
};

}  // namespace quillmoor
