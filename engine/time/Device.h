#pragma once

#include <functional>
#include <string>

#include "engine/time/DateTime.h"

namespace engine {

/// What the phone tells of time and place: its clock, its time zone and its language. Tests set them by hand,
/// before other threads ask.
class Device {
 public:
  static DateTime UtcNow();
  static DateTime LocalNow() { return UtcNow().ToLocal(); }
  /// How far the device's clocks are ahead of UTC at a date, past or future. A date that is not UTC is read
  /// from the device's own clock; when that shows an hour twice, the later one counts.
  static TimeSpan UtcOffset(const DateTime& date);
  /// As "de_DE".
  static const std::string& Locale();

  /// An empty function brings back the real clock.
  static void SetClock(std::function<DateTime()> utcNow);
  /// Takes "Europe/Berlin" or "GMT+5:30"; an empty name the phone's own. False for a zone that nobody knows.
  static bool SetZone(const std::string& name);
  /// An empty name brings back the phone's own.
  static void SetLocale(const std::string& name);
};

}  // namespace engine
