#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/collections/season/SeasonContent.h"

namespace quillmoor {

/// One run of a season.
struct SeasonDates {
  std::string id;
  std::shared_ptr<const SeasonContent> content;
  engine::DateTime dateAvailableUTC, dateExpiresUTC;

  bool HasBegun(engine::DateTime now) const { return dateAvailableUTC <= now; }
  bool IsOver(engine::DateTime now) const { return dateExpiresUTC <= now; }
};

/// Which season runs when. Those with dates of their own come first; when all of them are over, one that can
/// be played again and again follows, month after month or as its file says.
class SeasonCalendar {
 public:
  /// The publisher names the seasons that may run; those that repeat always may.
  static bool IsSeasonAllowed(std::string_view seasonId);
  /// Whether it is among the publisher's, which have commas between them.
  static bool IsNamed(const std::string& seasons, std::string_view seasonId);

  /// The seasons that the game comes with.
  static SeasonCalendar Delivered();
  SeasonCalendar(std::vector<std::shared_ptr<const SeasonContent>> seasons,
                 std::shared_ptr<const SeasonContent> fallback);

  /// None while the next season is still to come.
  std::optional<SeasonDates> At(engine::DateTime now) const;
  /// None for an id that the game does not know.
  std::optional<SeasonDates> Find(std::string_view seasonId) const;

 private:
  SeasonDates Fallback(engine::DateTime first, int64_t count) const;

  std::vector<SeasonDates> _seasons;  // the first one first
  std::shared_ptr<const SeasonContent> _fallback;
};

}  // namespace quillmoor
