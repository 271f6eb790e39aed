#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace quillmoor {

/// The rules of albums and card packs. Switched off until it is built.
class CollectionsManager {
 public:
  static void Initialize() {}
  static bool IsEnabled() { return false; }
  static void ShowCollections() {}
  static void HideCollections() {}
  /// The set's cards that the player has; none when the running album has no such set.
  static std::optional<std::vector<uint32_t>> GetSetCollectedCards(uint32_t) { return std::nullopt; }
};

}  // namespace quillmoor
