#pragma once

#include <string>
#include <vector>

#include "engine/time/DateTime.h"
#include "game/data/config/RemoteRewardsListConfig.h"

namespace quillmoor {

/// The arena: tickets from levels open it, stars decide the rank.
class AllStarArenaRemoteConfigV2 : public RemoteRewardsListConfig {
 public:
  bool isEnabled = true;
  std::string progressionName1 = "AllStarArenaSet1";
  std::string progressionName2 = "AllStarArenaSet2";
  int requiredLevel = 100;
  int eventDuration = 72;  // hours
  int grindDuration = 48;  // hours for collecting tickets
  int botsCount = 49;
  std::vector<int> starsPerStage = {1, 2, 3};
  int ticketsPerLevel = 1;
  int ticketsToUnlock = 30;
  int arenaTicketCost = 5;
  std::vector<float> ratePerHourPerLeague = {1, 2, 3, 4, 5, 6};
  std::string startDatesJson = R"({"list":["21/01/2025","28/01/2025","04/02/2025","11/02/2025"]})";
  int startDateHour = 9;
  MORE_FIELDS(RemoteRewardsListConfig, isEnabled, progressionName1, progressionName2, requiredLevel,
              eventDuration, grindDuration, botsCount, starsPerStage, ticketsPerLevel, ticketsToUnlock,
              arenaTicketCost, ratePerHourPerLeague, startDatesJson, startDateHour)

  /// Returns the start date nearest to today at which tickets can still be collected; the first day of year 1
  /// if there is none.
  engine::DateTime GetClosestStartDate();
  /// Returns the same date as the id of the saved arena, such as "28/01/2025".
  std::string GetClosestStartDateAsInstanceId();
  /// Returns the reward for a rank, which counts from 0.
  const RemoteRewardBundle& GetRemoteReward(int rank);

 private:
  void TryInitialise();
  void TryCalculateStartDates();

  bool _isInitialised = false;
  std::vector<engine::DateTime> _startDates;
};

}  // namespace quillmoor
