#pragma once

#include "game/data/rewards/Reward.h"
#include "game/events/piggyrace/PiggyStandings.h"
#include "game/events/ranking/LeaderData.h"

namespace quillmoor {

/// A piggy race as its screen shows it, from where the player has seen it last to where it stands.
struct PiggyRaceShow {
  PiggyStandings standings;
  LeaderEntries ranking;
  bool isNew = false;              // the player meets it now
  bool isOver = false;             // these are its results
  float fillOld = 0, fillNew = 0;  // of the pot, which fills as the time goes by
  Reward prize;                    // that the player has just received
};

}  // namespace quillmoor
