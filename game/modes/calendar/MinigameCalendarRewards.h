#pragma once

#include <vector>

#include "game/data/config/RemoteRewards.h"

namespace quillmoor {

/// What the month's track pays. The publisher's values come first, then those of
/// `content/calendar/rewards.json`.
struct MinigameCalendarRewards {
  int levelsPerReward = 7;
  std::vector<RemoteRewardBundle> rewards;
  FIELDS(levelsPerReward, rewards)

  /// The file's content; without prizes when it cannot be read.
  static const MinigameCalendarRewards& Load();

  int LevelsPerRewards() const;
  std::vector<Reward> Rewards() const;

  /// A prize on the track, for so many won days.
  struct Marker {
    int days = 0;
    Reward reward;
  };
  /// Up to three on the way, and the last reward for a whole month of so many days.
  std::vector<Marker> Track(int daysInMonth) const;
};

}  // namespace quillmoor
