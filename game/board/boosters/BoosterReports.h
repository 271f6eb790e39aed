#pragma once

#include "game/core/PlacementType.h"
#include "game/data/BoosterType.h"

namespace quillmoor {

/// Tells analytics how the player came to use a booster in a level, and what it cost.
class BoosterReports {
 public:
  /// The first one of its kind came with the level that unlocks it.
  static void FirstUnlock(BoosterType type);
  static void OwnedUse(BoosterType type, PlacementType placement);
  static void UnlimitedUse(BoosterType type, PlacementType placement);
  static void VideoUse(BoosterType type);
  static void CoinsSpent(BoosterType type, int price, PlacementType placement);

  /// Where a booster is used. A sale counts only in a plain level.
  static PlacementType Placement(BoosterType type, bool isOnSale);
};

}  // namespace quillmoor
