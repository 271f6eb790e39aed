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

  // A clock that was set back while the game was closed brings no time back.
  /// The player leaves. Only a clock that agrees with the game server's is believed.
  static void OnLeaving();
  /// The records are read: leaves no more unlimited time than there was at the last leaving.
  static void OnReturning();
};

}  // namespace quillmoor
