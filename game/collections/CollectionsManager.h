#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace quillmoor {

/// The rules of albums and card packs. Switched off until it is built.
class CollectionsManager {
 public:
  static bool IsEnabled() { return false; }
  static bool IsUnlockedByLevel() { return false; }
  /// The album is new. It leads to the player's first pack.
  static void ShowUnlockScreen() {}
  static void ShowCollections() {}
  static void HideCollections() {}
  /// The set's cards that the player has; none when the running album has no such set.
  static std::optional<std::vector<uint32_t>> GetSetCollectedCards(uint32_t) { return std::nullopt; }

  static bool HasUnclaimedCompletedSet() { return false; }
};

}  // namespace quillmoor
