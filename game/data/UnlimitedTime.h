#pragma once

#include "engine/time/DateTime.h"

namespace quillmoor {

/// When unlimited lives and boosters end.
class UnlimitedTime {
 public:
  /// Whether the end can be forgotten: the phone and the game server both say that it has passed. An end that
  /// is kept would come back with a clock that is set back; one that is forgotten on the word of a clock that
  /// runs ahead would cost the player what is left.
  static bool IsOverForGood(const engine::DateTime& endUTC);
};

}  // namespace quillmoor
