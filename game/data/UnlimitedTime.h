#pragma once

#include <string>

#include "engine/time/DateTime.h"

namespace quillmoor {

/// The time by which unlimited lives and boosters run out. It is that of the phone, but it never goes back: a
/// clock that was set back while the game was closed brings nothing back. The ends themselves are never
/// moved, so that none of them is lost once the clock is right again.
class UnlimitedTime {
 public:
  static engine::DateTime Now();
  /// Whether the end can be forgotten: the phone and the game server both say that it has passed. An end that
  /// is kept would come back with a clock that is set back; one that is forgotten on the word of a clock that
  /// runs ahead would cost the player what is left.
  static bool IsOverForGood(const engine::DateTime& endUTC);

  /// Before minutes of something are granted, whose end is so far `endUTC`.
  static void OnGranting(const std::string& what, const engine::DateTime& endUTC);
  /// What was granted while the clock was ahead ends so much earlier once it is right again, else ten minutes
  /// would last for days. False when there is nothing to correct.
  static bool Correct(const std::string& what, engine::DateTime& endUTC);

  /// The player leaves. Only a clock that agrees with the game server's is believed.
  static void OnLeaving();
  /// The player comes, perhaps with another clock.
  static void OnReturning();

 private:
  static inline engine::DateTime _lastSeen;
  static inline engine::TimeSpan _behind;  // so far the clock was behind it when the player came back
};

}  // namespace quillmoor
