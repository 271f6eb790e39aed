#pragma once

#include <string>
#include <vector>

#include "game/menu/BottomBarTab.h"

namespace quillmoor {

/// The leaderboard's tab, with the cup of the player's league as its icon.
class LeagueBottomBarTab : public BottomBarTab {
  REFLECTED
 protected:
  void Awake() override;

 private:
  void UpdateIconBasedOnCurrentLeague();
  std::vector<std::string> _availableLeagueIcons;  // from Bronze to Diamond
};

}  // namespace quillmoor
