#pragma once

#include <vector>

#include "game/events/blockrace/LOBlockRace.h"

namespace quillmoor {

/// A race as its screen shows it, from where the player has seen it last to where it stands.
struct BlockRaceShow {
  std::vector<LOBlockRace::Player> players;
  int levelStart = 0, levelsToWin = 1;
  bool isNew = false;  // the player meets the others now
  bool isOver = false;
  Reward prize;  // that the player has just received

  float ProgressAt(float level) const {
    return (level - static_cast<float>(levelStart)) / static_cast<float>(levelsToWin);
  }
  /// The player has seen it on its podium.
  bool WasOnPodium(const LOBlockRace::Player& player) const {
    return HasPodium(player) && player.levelAnimated >= levelStart + levelsToWin;
  }
  static bool HasPodium(const LOBlockRace::Player& player) {
    return player.orderFinished >= 1 && player.orderFinished <= 3;
  }
};

}  // namespace quillmoor
