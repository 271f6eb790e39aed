#include "game/core/notifications/PlayersDay.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr int kMorning = 9, kNight = 21, kEvening = 20;

}  // namespace

DateTime PlayersDay::AfterNight(const DateTime& time) {
  if (kMorning <= time.Hour() && time.Hour() < kNight) return time;
  const int daysLater = time.Hour() < kMorning ? 0 : 1;
  return time.Date() + TimeSpan::FromDays(daysLater) + TimeSpan::FromHours(kMorning);
}

DateTime PlayersDay::BeforeNight(const DateTime& time) {
  if (kMorning <= time.Hour() && time.Hour() < kNight) return time;
  const int daysEarlier = time.Hour() < kMorning ? 1 : 0;
  return time.Date() - TimeSpan::FromDays(daysEarlier) + TimeSpan::FromHours(kEvening);
}

}  // namespace quillmoor
