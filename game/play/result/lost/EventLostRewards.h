#pragma once

#include "game/ui/LostReward.h"

namespace quillmoor {

// Cards about what the player has collected in events.

/// Tickets of the arena.
class LostRewardAllStarArena : public LostReward {
  WIRED
 public:
  bool AbleToDisplay() const override;
  void Init() override;
};

/// The row of wins in the bomb race.
class LostRewardBomb : public LostReward {
  WIRED
 public:
  bool AbleToDisplay() const override;
  void Init() override;
};

/// The points that grow with levels won at the first try.
class LostRewardFirstTry : public LostReward {
  WIRED
 public:
  bool AbleToDisplay() const override;
  void Init() override;
};

/// The tokens that two players collect together.
class LostRewardPartnerEvent : public LostReward {
  WIRED
 public:
  bool AbleToDisplay() const override;
  void Init() override;
};

/// The row of wins in the piggy race.
class LostRewardPiggy : public LostReward {
  WIRED
 public:
  bool AbleToDisplay() const override;
  void Init() override;
};

/// The row of wins in the streak race.
class LostRewardStreakRace : public LostReward {
  WIRED
 public:
  bool AbleToDisplay() const override;
  void Init() override;
};

/// The place on the way to the island.
class LostRewardTreasureIsland : public LostReward {
  WIRED
 public:
  bool AbleToDisplay() const override;
};

}  // namespace quillmoor
