#pragma once

#include <vector>

#include "game/events/streakrace/LOStreakRace.h"

namespace quillmoor {

/// A race as its screen shows it, from where the player has seen it last to where it stands.
struct StreakRaceShow {
  std::vector<LOStreakRace::Player> players;
  int stage = 0, target = 1;
  bool isNew = false;  // the player meets the others now
  bool isOver = false;
  bool hasPlayerWon = false, hasOpponentWon = false;
  bool offersNext = false;  // the next race can begin at once
  Reward prize;             // that the player has just received
};

}  // namespace quillmoor
