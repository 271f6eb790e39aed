#pragma once

#include <string>
#include <vector>

#include "game/data/config/RemoteRewardsListConfig.h"

namespace quillmoor {

/// A race over an island that fewer and fewer players survive. Lists by league begin with Bronze.
class TreasureIslandRemoteConfig : public RemoteRewardsListConfig {
 public:
  bool isEnabled = false;
  int requiredLevel = 20;
  int opponentsCount = 99;
  std::string mapJson = "[3R,ER,3L,EL,3R]";  // stages by their number; E is a way out
  int eventDurationHours = 24;
  int restingPeriodMinutes = 1;
  std::vector<float> normalLevelWinChanceBeforeHalf = {0.85f, 0.85f, 0.85f, 0.85f, 0.85f, 0.85f};
  std::vector<float> hardLevelWinChanceBeforeHalf = {0.85f, 0.85f, 0.85f, 0.85f, 0.85f, 0.85f};
  std::vector<float> normalLevelWinChanceAfterHalf = {0.85f, 0.85f, 0.85f, 0.85f, 0.85f, 0.85f};
  std::vector<float> hardLevelWinChanceAfterHalf = {0.85f, 0.85f, 0.85f, 0.85f, 0.85f, 0.85f};
  std::string availableDays = R"(["Sunday","Thursday","Saturday","Tuesday","Monday","Wednesday","Friday"])";
  MORE_FIELDS(RemoteRewardsListConfig, isEnabled, requiredLevel, opponentsCount, mapJson, eventDurationHours,
              restingPeriodMinutes, normalLevelWinChanceBeforeHalf, hardLevelWinChanceBeforeHalf,
              normalLevelWinChanceAfterHalf, hardLevelWinChanceAfterHalf, availableDays)
};

}  // namespace quillmoor
