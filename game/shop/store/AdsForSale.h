#pragma once

namespace quillmoor {

/// Whether a game without advertising is worth something to this player.
class AdsForSale {
 public:
  static bool CanBeRemoved();
};

}  // namespace quillmoor
