#include "engine/time/TimeSpan.h"

#include "engine/time/Scanner.h"

namespace engine {

std::optional<TimeSpan> TimeSpan::Read(std::string_view text) {
  Scanner scanner(text);
  const bool isNegative = scanner.Take("-");
  int days = 0;
  auto hours = scanner.Digits(1, 8);
  if (hours && scanner.Take(".")) {
    days = *hours;
    hours = scanner.Digits(1, 2);
  }
  const bool hasMinutes = scanner.Take(":");
  const auto minutes = scanner.Digits(2, 2);
  const bool hasSeconds = scanner.Take(":");
  const auto seconds = scanner.Digits(2, 2);
  const auto fraction = scanner.Take(".") ? scanner.FractionTicks(1, 7) : std::optional<int64_t>(0);
  if (!hours || !hasMinutes || !minutes || !hasSeconds || !seconds || !fraction || !scanner.IsAtEnd()) {
    return std::nullopt;
  }
  constexpr int kMaxDays = std::numeric_limits<int64_t>::max() / kTicksPerDay;
  if (days >= kMaxDays || *hours > 23 || *minutes > 59 || *seconds > 59) return std::nullopt;
  const TimeSpan span(days * kTicksPerDay + *hours * kTicksPerHour + *minutes * kTicksPerMinute +
                      *seconds * kTicksPerSecond + *fraction);
  return isNegative ? -span : span;
}

bool TimeSpan::FromText(std::string_view text) {
  const auto read = Read(text);
  if (read) *this = *read;
  return read.has_value();
}

std::string TimeSpan::ToText() const {
  std::string text = _ticks < 0 ? "-" : "";
  const auto append = [&text](int64_t part, size_t width) {
    AppendDigits(text, part < 0 ? -part : part, width);
  };
  if (Days() != 0) {
    append(Days(), 1);
    text += '.';
  }
  append(Hours(), 2);
  text += ':';
  append(Minutes(), 2);
  text += ':';
  append(Seconds(), 2);
  if (const int64_t fraction = _ticks % kTicksPerSecond; fraction != 0) {
    text += '.';
    append(fraction, 7);
  }
  return text;
}

}  // namespace engine
