#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The rewards for a won level.
class EndOfLevelRewardsRemoteConfig {
 public:
  bool newCoinsEnabled = true;
  int winLevelCoinsAmount = 4;
  bool newTrophiesEnabled = false;
  int winLevelTrophyAmount = 1;
  bool newKeysEnabled = false;  // if false, the season pass sets the amount
  int winLevelKeysAmount = 1;
  FIELDS(newCoinsEnabled, winLevelCoinsAmount, newTrophiesEnabled, winLevelTrophyAmount, newKeysEnabled,
         winLevelKeysAmount)
};

}  // namespace quillmoor
