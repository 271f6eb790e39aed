#include "game/collections/season/SeasonCalendar.h"

#include <algorithm>
#include <charconv>

#include "engine/Format.h"
#include "engine/content/Catalogue.h"
#include "game/data/config/RemoteConfigsLoader.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr std::string_view kFallback = "fallback";

/// The number in "fallback24".
std::optional<int64_t> CountIn(std::string_view seasonId) {
  if (!seasonId.starts_with(kFallback)) return {};
  const std::string_view digits = seasonId.substr(kFallback.size());
  int64_t count = 0;
  const auto [end, problem] = std::from_chars(digits.data(), digits.data() + digits.size(), count);
  constexpr int64_t kMost = 100'000;
  if (problem != std::errc() || end != digits.data() + digits.size() || count < 0 || count > kMost) return {};
  return count;
}

}  // namespace

bool SeasonCalendar::IsSeasonAllowed(std::string_view seasonId) {
  const std::string allowed = "," + RemoteConfigsLoader::SeasonPassRemoteConfig.allowedSeasons + ",";
  return seasonId.starts_with(kFallback) || allowed.find(Format(",{},", seasonId)) != std::string::npos;
}

SeasonCalendar SeasonCalendar::Delivered() {
  std::vector<std::shared_ptr<const SeasonContent>> seasons;
  for (const std::string& address : Catalogue::WithLabel("seasonpass"))
    seasons.push_back(SeasonContent::Load(address.substr(address.rfind('/') + 1)));
  return {std::move(seasons), SeasonContent::Load("lantern")};
}

SeasonCalendar::SeasonCalendar(std::vector<std::shared_ptr<const SeasonContent>> seasons,
                               std::shared_ptr<const SeasonContent> fallback, int fallbackMonths)
    : _fallback(std::move(fallback)), _fallbackMonths(std::max(1, fallbackMonths)) {
  for (const auto& season : seasons) {
    if (season) _seasons.push_back({season->id, season, season->dateAvailableUTC, season->dateExpiresUTC});
  }
  std::ranges::stable_sort(_seasons, {}, &SeasonDates::dateAvailableUTC);
}

std::optional<SeasonDates> SeasonCalendar::At(DateTime now) const {
  const auto next = std::ranges::find_if(_seasons, [&](const SeasonDates& one) { return !one.IsOver(now); });
  if (next != _seasons.end()) return next->HasBegun(now) ? std::optional(*next) : std::nullopt;
  if (_seasons.empty() || !_fallback) return {};
  const DateTime start = LastEnd();
  const int64_t months = int64_t{now.Year() - start.Year()} * 12 + now.Month() - start.Month();
  const int64_t count = months / _fallbackMonths;
  return Fallback(count).HasBegun(now) ? Fallback(count) : Fallback(count - 1);
}

std::optional<SeasonDates> SeasonCalendar::Find(std::string_view seasonId) const {
  const auto found = std::ranges::find(_seasons, seasonId, &SeasonDates::id);
  if (found != _seasons.end()) return *found;
  const auto count = CountIn(seasonId);
  if (!count || _seasons.empty() || !_fallback) return {};
  return Fallback(*count);
}

/// Of the season that began last.
DateTime SeasonCalendar::LastEnd() const {
  return _seasons.back().dateExpiresUTC;
}

SeasonDates SeasonCalendar::Fallback(int64_t count) const {
  const DateTime first = LastEnd();
  return {Format("{}{}", kFallback, count), _fallback, first.AddMonths(count * _fallbackMonths),
          first.AddMonths((count + 1) * _fallbackMonths)};
}

}  // namespace quillmoor
