#include "game/data/config/modes/AllStarArenaRemoteConfigV2.h"

#include <cstdlib>

#include "game/core/ArrayWrapper.h"
#include "game/core/TrustedTime.h"

namespace quillmoor {

using engine::DateTime, engine::TimeSpan;

namespace {

constexpr const char* kDay = "dd/MM/yyyy";

RewardListConfig BuiltInRewards() {
  return {{
      {{"allstarfirst", 1}, {{"coins4", 125}, {"undo", 2}, {"magnet", 1}, {"unlimitedlives", 60}}},
      {{"coins3", 100}},
      {{"coins3", 75}},
      {{"coins2", 35}},
      {{"coins2", 15}},
      {{"coin1", 5}},
  }};
}

/// Returns the index of the reward for a rank. The first three ranks have a reward each, the others share
/// three.
size_t RewardIndex(int rank) {
  if (rank < 0 || rank >= 25) return 5;
  if (rank >= 10) return 4;
  return std::min(rank, 3);
}

}  // namespace

void AllStarArenaRemoteConfigV2::TryInitialise() {
  if (std::exchange(_isInitialised, true)) return;
  TryCalculateStartDates();
  ReplaceUnlessUsable(6, BuiltInRewards());
}

void AllStarArenaRemoteConfigV2::TryCalculateStartDates() {
  _startDates.clear();
  if (startDatesJson.empty()) return;
  const auto days = ListWrapper<std::string>::DeserializeList(startDatesJson);
  if (!days) Warn("startDatesJson is invalid. No arena will start.");
  for (const std::string& day : days.value_or(std::vector<std::string>())) {
    if (const auto date = DateTime::Read(day, kDay))
      _startDates.push_back(*date + TimeSpan::FromHours(startDateHour));
  }
}

DateTime AllStarArenaRemoteConfigV2::GetClosestStartDate() {
  TryInitialise();
  const DateTime today = TrustedTime::datetimeLocal().Date();
  const auto distance = [today](DateTime start) { return std::abs((start - today).Ticks()); };
  std::optional<DateTime> closest;
  for (const DateTime start : _startDates) {
    const bool isOver = start.Date() + TimeSpan::FromHours(grindDuration) < today;
    if (!isOver && (!closest || distance(start) < distance(*closest))) closest = start;
  }
  return closest.value_or(DateTime());
}

std::string AllStarArenaRemoteConfigV2::GetClosestStartDateAsInstanceId() {
  return GetClosestStartDate().Write(kDay);
}

const RemoteRewardBundle& AllStarArenaRemoteConfigV2::GetRemoteReward(int rank) {
  TryInitialise();
  return Config()->remoteRewards[RewardIndex(rank)];
}

}  // namespace quillmoor
