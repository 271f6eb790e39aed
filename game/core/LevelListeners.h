#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Tells the features of the player's levels, in the order in which they stand beside it. It lives as long as
/// the game, because a level is prepared before its scene exists.
class LevelListeners : public engine::Component {
  WIRED
 public:
  /// `LevelListeners::Tell(&LevelListener::OnWon, facts)`. One that fails keeps no other from its share.
  static void Tell(void (LevelListener::*event)(const LevelFacts&), const LevelFacts& facts);
};

}  // namespace quillmoor
