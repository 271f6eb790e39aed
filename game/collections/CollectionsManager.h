#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace quillmoor {

class PopupParameters;

/// The rules of albums and card packs. Switched off until it is built.
class CollectionsManager {
 public:
  static void Initialize() {}
  static bool IsEnabled() { return false; }
  static bool IsUnlockedByLevel() { return false; }
  /// The album is new. It leads to the player's first pack.
  static void ShowUnlockScreen() {}
  static void ShowCollections() {}
  static void HideCollections() {}
  /// The set's cards that the player has; none when the running album has no such set.
  static std::optional<std::vector<uint32_t>> GetSetCollectedCards(uint32_t) { return std::nullopt; }

  static bool HasUnclaimedCompletedSet() { return false; }
  static bool HasUnclaimedCollectionCompletedReward() { return false; }
  static bool HasEndPopupToShow() { return false; }
  static bool HasStartPopupToShow() { return false; }
  static bool HasPendingLevelCardPack() { return false; }
  static void ShowSetCompletionScreen(const PopupParameters&) {}
  static void ShowCollectionCompletionScreen(const PopupParameters&) {}
  static void ShowEndPopup(const PopupParameters&) {}
  static void ShowStartPopup(const PopupParameters&) {}
  static void OpenPendingLevelCardPack(const PopupParameters&) {}
  static void ReportGameLevelWin() {}
  /// The won level moves the bar that leads to the next pack.
  static bool levelWonReported() { return false; }
  static void PlayLevelProgressIncrement() {}
};

}  // namespace quillmoor
