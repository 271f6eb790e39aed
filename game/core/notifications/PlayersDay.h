#pragma once

#include "engine/time/DateTime.h"

namespace quillmoor {

/// Nobody wants to be called at night: the player's day lies between 9:00 and 21:00 of the phone's time.
class PlayersDay {
 public:
  /// That time, or the morning after it when it lies at night.
  static engine::DateTime AfterNight(const engine::DateTime& time);
  /// That time, or the evening before it, for what would be over in the morning.
  static engine::DateTime BeforeNight(const engine::DateTime& time);
};

}  // namespace quillmoor
