#include "game/collections/season/SeasonCalendar.h"

#include <algorithm>

#include "engine/Format.h"
#include "engine/content/Catalogue.h"
#include "engine/content/Words.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/SeasonPassRemoteConfig.h"

namespace quillmoor {

using namespace engine;

namespace {

/// A repeated season is called by the month in which it begins, counted from here, so that it keeps its name
/// when new seasons with dates of their own have come.
constexpr std::string_view kFallback = "fallback";
constexpr int64_t kFirstMonth = 2025 * 12;

int64_t MonthOf(DateTime date) {
  return int64_t{date.Year()} * 12 + date.Month() - 1;
}

/// The number in "fallback24".
std::optional<int64_t> CountIn(std::string_view seasonId) {
  if (!seasonId.starts_with(kFallback)) return {};
  const auto count = ReadWhole<int64_t>(seasonId.substr(kFallback.size()));
  constexpr int64_t kMost = 100'000;
  return count && *count >= 0 && *count <= kMost ? count : std::nullopt;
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
  const DateTime start = _seasons.back().dateExpiresUTC;
  const int64_t count = (MonthOf(now) - MonthOf(start)) / _fallbackMonths;
  const SeasonDates season = Fallback(start, count);
  return season.HasBegun(now) ? season : Fallback(start, count - 1);
}

std::optional<SeasonDates> SeasonCalendar::Find(std::string_view seasonId) const {
  const auto found = std::ranges::find(_seasons, seasonId, &SeasonDates::id);
  if (found != _seasons.end()) return *found;
  const auto count = CountIn(seasonId);
  if (!count || _seasons.empty() || !_fallback) return {};
  // It has followed the last season that was over then.
  const int64_t month = kFirstMonth + *count;
  const SeasonDates* before = &_seasons.front();
  for (const SeasonDates& season : _seasons) {
    if (MonthOf(season.dateExpiresUTC) <= month) before = &season;
  }
  const DateTime start = before->dateExpiresUTC;
  return Fallback(start, (month - MonthOf(start)) / _fallbackMonths);
}

SeasonDates SeasonCalendar::Fallback(DateTime first, int64_t count) const {
  const DateTime start = first.AddMonths(count * _fallbackMonths);
  return {Format("{}{}", kFallback, MonthOf(start) - kFirstMonth), _fallback, start,
          first.AddMonths((count + 1) * _fallbackMonths)};
}

}  // namespace quillmoor
