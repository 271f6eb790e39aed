#pragma once

#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// First levels of other features, in place of those in their own configurations.
class OnboardingOverridesRemoteConfig {
 public:
  bool isEnabled = false;
  int bombBridgeMinLevel = 19;
  int gemHuntMinLevel = 24;
  int balloonRiseMinLevel = 13;
  int blockRaceMinLevel = 13;
  int piggyRaceMinLevel = 26;
  int bullseyeMinLevel = 31;
  int seasonPassMinLevel = 25;
  int winnersWheelMinLevel = 9;
  std::vector<int> levelsForStarterPackPopup = {15, 20};
  int magicWandMinLevel = 20;
  int cpmMinLevelLoseFSNormal = 30;
  int cpmMinLevelLoseFSPremium = 30;
  int cpmMinLevelWinFSNormal = 30;
  int cpmMinLevelWinFSPremium = 30;
  FIELDS(isEnabled, bombBridgeMinLevel, gemHuntMinLevel, balloonRiseMinLevel, blockRaceMinLevel,
         piggyRaceMinLevel, bullseyeMinLevel, seasonPassMinLevel, winnersWheelMinLevel,
         levelsForStarterPackPopup, magicWandMinLevel, cpmMinLevelLoseFSNormal, cpmMinLevelLoseFSPremium,
         cpmMinLevelWinFSNormal, cpmMinLevelWinFSPremium)
};

}  // namespace quillmoor
