#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/time/DateTime.h"

namespace quillmoor {

struct LiveOpCalendarEvent;

/// One time in which players can join an event; without a start there is none.
struct LiveOpWindow {
  engine::DateTime start, end;

  bool Has(const engine::DateTime& date) const { return start <= date && date < end; }
  engine::TimeSpan Length() const { return end - start; }
};

/// On which days of the week an event begins: each has an hour and a length of its own. Dates are those of
/// the player's clock.
class LiveOpSchedule {
 public:
  LiveOpSchedule() = default;
  /// The later one of two for the same day counts. One with an unknown day counts for nothing.
  explicit LiveOpSchedule(const std::vector<LiveOpCalendarEvent>& starts);
  /// Why this one would count for nothing; empty when it is sound.
  static std::string MistakeIn(const LiveOpCalendarEvent& start);

  /// The latest window that has begun, whether or not it is over.
  LiveOpWindow GetWindowForDate(const engine::DateTime& date) const;
  /// The one that is open, or else the next.
  LiveOpWindow GetNextWindowForDate(const engine::DateTime& date) const;

 private:
  struct Start {
    engine::TimeSpan hour, duration;
  };
  /// The window of that many days later; none when nothing begins then.
  LiveOpWindow WindowOfDay(const engine::DateTime& date, int daysLater) const;

  std::array<Start, 7> _starts;  // by the day of the week; without a length there is none
};

}  // namespace quillmoor
