#include "game/data/config/boosters/BoosterSaleRemoteConfig.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/content/TextParsing.h"
#include "game/core/TrustedTime.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

using engine::DateTime, engine::TimeSpan;

std::optional<DateTime> BoosterSaleRemoteConfig::GetLastSaleStartDateTime(std::string_view saleStart,
                                                                          DateTime now) {
  const size_t blank = std::min(saleStart.find(' '), saleStart.size());
  const auto day = engine::FromName<engine::WeekDay>(saleStart.substr(0, blank));
  const auto time =
      TimeSpan::Read(std::string(saleStart.substr(std::min(blank + 1, saleStart.size()))) + ":00");
  if (!day || !time) {
    engine::Log::Error(engine::Format("Invalid start of the booster sale: \"{}\"", saleStart));
    return std::nullopt;
  }
  const DateTime today = now.Date() + *time;
  const int daysAgo = (static_cast<int>(today.DayOfWeek()) - static_cast<int>(*day) + 7) % 7;
  const DateTime start = today - TimeSpan::FromDays(daysAgo);
  return start > now ? start - TimeSpan::FromDays(7) : start;
}

TimeSpan BoosterSaleRemoteConfig::GetTimeLeftToSaleExpiry(DateTime now) const {
  const auto start = GetLastSaleStartDateTime(boosterSaleStart, now);
  if (!start) return {};
  return std::max(TimeSpan(), *start + TimeSpan::FromMinutes(boosterSaleDuration) - now);
}

int BoosterSaleRemoteConfig::GetSaleRatio(BoosterType boosterType, DateTime buttonActiveTime) const {
  const int level = PlayerProfile::Instance().levelData().levelNum + 1;
  if (!boosterSaleEnable || level < showPopupStartingAtLevel) return 0;
  if (buttonActiveTime == DateTime()) buttonActiveTime = TrustedTime::datetimeLocal();
  if (GetTimeLeftToSaleExpiry(buttonActiveTime) <= TimeSpan()) return 0;
  const size_t place =
      std::ranges::find(discountedBoosters, engine::NameOf(boosterType)) - discountedBoosters.begin();
  return place < std::min(discountedBoosters.size(), discountRatios.size()) ? discountRatios[place] : 0;
}

std::string BoosterSaleRemoteConfig::ToString() const {
  return engine::Format(
      "BoosterSaleRemoteConfig:\nboosterSaleEnable: {}\ndiscountedBoosters: {}\ndiscountRatios: {}\n"
      "boosterSaleStartDay: {}\nboosterSaleDuration: {}\nTime left: {}\n",
      boosterSaleEnable ? "True" : "False", engine::Joined(discountedBoosters),
      engine::Joined(discountRatios), boosterSaleStart, boosterSaleDuration,
      GetTimeLeftToSaleExpiry(TrustedTime::datetimeLocal()));
}

}  // namespace quillmoor
