#include "engine/time/DateTime.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <span>

#include "engine/time/Device.h"
#include "engine/time/Scanner.h"

namespace engine {

namespace {

using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int64_t kUnixStartDays = 719'162;
constexpr int64_t kUtcMark = int64_t{1} << 62;
constexpr int64_t kLocalMark = INT64_MIN;

constexpr std::array<std::string_view, 12> kMonths = {"January",   "February", "March",    "April",
                                                      "May",       "June",     "July",     "August",
                                                      "September", "October",  "November", "December"};
constexpr std::array<std::string_view, 7> kWeekDays = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                       "Thursday", "Friday", "Saturday"};

sys_days DaysOf(const DateTime& date) {
  return sys_days(std::chrono::days(date.Ticks() / TimeSpan::kTicksPerDay - kUnixStartDays));
}

year_month_day CalendarOf(const DateTime& date) {
  return DaysOf(date);
}

int LastDay(int year, int month) {
  const year_month_day last = std::chrono::year(year) / month / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

int64_t TicksAt(int year, int month, int day, TimeSpan time) {
  const sys_days days = std::chrono::year(year) / month / day;
  return (days.time_since_epoch().count() + kUnixStartDays) * TimeSpan::kTicksPerDay + time.Ticks();
}

/// The next mark of a pattern with its repetitions ("yyyy"), or one plain character.
std::string_view TakeMark(std::string_view& pattern) {
  static constexpr std::string_view kMarks = "yMdHhmsfFtzK";
  const bool isMark = kMarks.find(pattern[0]) != std::string_view::npos;
  const size_t length = isMark ? std::min(pattern.find_first_not_of(pattern[0]), pattern.size()) : 1;
  const std::string_view mark = pattern.substr(0, length);
  pattern.remove_prefix(length);
  return mark;
}

std::string_view FullPattern(std::string_view pattern) {
  return pattern == "O" || pattern == "o" ? "yyyy-MM-ddTHH:mm:ss.fffffffK" : pattern;
}

class PatternWriter {
 public:
  explicit PatternWriter(const DateTime& date) : _date(date), _time(date.TimeOfDay()) {}

  std::string Written(std::string_view pattern) {
    while (!pattern.empty()) Append(TakeMark(pattern));
    return std::move(_text);
  }

 private:
  void Append(std::string_view mark) {
    const size_t width = mark.size();
    switch (mark[0]) {
      case 'y':
        return AppendFigures(_text, width > 2 ? _date.Year() : _date.Year() % 100, width);
      case 'M':
        return AppendNamed(kMonths[_date.Month() - 1], _date.Month(), width);
      case 'd':
        return AppendNamed(kWeekDays[static_cast<int>(_date.DayOfWeek())], _date.Day(), width);
      case 'H':
        return AppendFigures(_text, _time.Hours(), width);
      case 'h':
        return AppendFigures(_text, (_time.Hours() + 11) % 12 + 1, width);
      case 'm':
        return AppendFigures(_text, _time.Minutes(), width);
      case 's':
        return AppendFigures(_text, _time.Seconds(), width);
      case 'f':
      case 'F':
        return AppendFraction(mark);
      case 't':
        _text += std::string_view(_time.Hours() < 12 ? "AM" : "PM").substr(0, width);
        return;
      case 'z':
        return AppendOffset(width);
      case 'K':
        if (_date.Kind() == DateKind::Utc) _text += 'Z';
        if (_date.Kind() == DateKind::Local) AppendOffset(3);
        return;
      default:
        _text += mark;
    }
  }

  void AppendNamed(std::string_view name, int number, size_t width) {
    if (width <= 2) return AppendFigures(_text, number, width);
    _text += width == 3 ? name.substr(0, 3) : name;
  }

  void AppendFraction(std::string_view mark) {
    std::string figures;
    AppendFigures(figures, _time.Ticks() % TimeSpan::kTicksPerSecond, 7);
    figures.resize(std::min<size_t>(mark.size(), 7));
    if (mark[0] == 'F') {
      figures.erase(figures.find_last_not_of('0') + 1);
      if (figures.empty() && _text.ends_with('.')) _text.pop_back();
    }
    _text += figures;
  }

  void AppendOffset(size_t width) {
    const TimeSpan offset = _date.UtcOffset();
    _text += offset < TimeSpan() ? '-' : '+';
    AppendFigures(_text, std::abs(offset.Hours()), std::min<size_t>(width, 2));
    if (width <= 2) return;
    _text += ':';
    AppendFigures(_text, std::abs(offset.Minutes()), 2);
  }

  const DateTime& _date;
  TimeSpan _time;
  std::string _text;
};

/// Gathers the parts of a date from a text.
class PatternReader {
 public:
  explicit PatternReader(std::string_view text) : _scanner(text) {}

  std::optional<DateTime> Read(std::string_view pattern) {
    while (!pattern.empty()) {
      if (pattern.starts_with(".F")) {
        TakeMark(pattern);
        if (!_scanner.Take(".")) {
          TakeMark(pattern);
          continue;
        }
      }
      if (!ReadPart(TakeMark(pattern))) return std::nullopt;
    }
    return _scanner.IsAtEnd() ? Date() : std::nullopt;
  }

 private:
  bool ReadPart(std::string_view mark) {
    const size_t width = mark.size();
    switch (mark[0]) {
      case 'y':
        return ReadYear(width);
      case 'M':
        return width > 2 ? ReadName(kMonths, width, _month) : ReadFigures(width, _month);
      case 'd':
        return width > 2 ? ReadName(kWeekDays, width, _weekDay) : ReadFigures(width, _day);
      case 'h':
        _isHalfDay = true;
        [[fallthrough]];
      case 'H':
        return ReadFigures(width, _hour);
      case 'm':
        return ReadFigures(width, _minute);
      case 's':
        return ReadFigures(width, _second);
      case 'f':
        return Keep(_scanner.FractionTicks(width, width), _fraction);
      case 'F':
        return Keep(_scanner.FractionTicks(1, width), _fraction);
      case 't':
        return ReadHalf(width);
      case 'z':
        return ReadOffset(width > 2);
      case 'K':
        _isUtc = _scanner.Take("Z");
        return _isUtc || _scanner.IsAtEnd() || ReadOffset(true);
      default:
        return _scanner.Take(mark);
    }
  }

  template <class T>
  static bool Keep(std::optional<T> read, T& part) {
    part = read.value_or(part);
    return read.has_value();
  }
  bool ReadFigures(size_t width, int& part) { return Keep(_scanner.Figures(width, 2), part); }

  bool ReadYear(size_t width) {
    if (width > 2) return width == 4 && Keep(_scanner.Figures(4, 4), _year);
    if (!ReadFigures(width, _year)) return false;
    _year += _year < 50 ? 2000 : 1900;
    return true;
  }

  bool ReadName(std::span<const std::string_view> names, size_t width, int& part) {
    for (size_t i = 0; i < names.size(); ++i) {
      if (!_scanner.Take(width == 3 ? names[i].substr(0, 3) : names[i])) continue;
      part = static_cast<int>(i) + 1;
      return true;
    }
    return false;
  }

  bool ReadHalf(size_t width) {
    _isAfternoon = _scanner.Take(std::string_view("PM").substr(0, width));
    return _isAfternoon || _scanner.Take(std::string_view("AM").substr(0, width));
  }

  bool ReadOffset(bool hasMinutes) {
    const bool isBehind = _scanner.Take("-");
    if (!isBehind && !_scanner.Take("+")) return false;
    const auto hours = _scanner.Figures(2, 2);
    if (!hours || (hasMinutes && !_scanner.Take(":"))) return false;
    const auto minutes = hasMinutes ? _scanner.Figures(2, 2) : std::optional(0);
    if (!minutes || *hours > 14 || *minutes > 59) return false;
    const TimeSpan offset = TimeSpan::FromMinutes(60 * *hours + *minutes);
    _offset = isBehind ? -offset : offset;
    return true;
  }

  std::optional<DateTime> Date() const {
    int hour = _hour;
    if (_isHalfDay) {
      if (hour < 1 || hour > 12) return std::nullopt;
      hour = hour % 12 + (_isAfternoon ? 12 : 0);
    }
    if (_year < 1 || _month < 1 || _month > 12 || _day < 1 || _day > LastDay(_year, _month))
      return std::nullopt;
    if (hour > 23 || _minute > 59 || _second > 59) return std::nullopt;
    const DateTime date = DateTime(_year, _month, _day, hour, _minute, _second) + TimeSpan(_fraction);
    if (_weekDay != 0 && static_cast<int>(date.DayOfWeek()) != _weekDay - 1) return std::nullopt;
    if (_isUtc) return date.WithKind(DateKind::Utc);
    return _offset ? (date - *_offset).WithKind(DateKind::Utc).ToLocal() : date;
  }

  Scanner _scanner;
  int _year = 1, _month = 1, _day = 1, _hour = 0, _minute = 0, _second = 0;
  int _weekDay = 0;
  int64_t _fraction = 0;
  bool _isHalfDay = false, _isAfternoon = false, _isUtc = false;
  std::optional<TimeSpan> _offset;
};

}  // namespace

DateTime::DateTime(int64_t ticks, DateKind kind)
    : _ticks(std::clamp<int64_t>(ticks, 0, kLastTick)), _kind(kind) {}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateKind kind)
    : _kind(kind) {
  year = std::clamp(year, 1, 9999);
  month = std::clamp(month, 1, 12);
  day = std::clamp(day, 1, LastDay(year, month));
  const int64_t seconds =
      int64_t{std::clamp(hour, 0, 23)} * 3600 + std::clamp(minute, 0, 59) * 60 + std::clamp(second, 0, 59);
  _ticks = TicksAt(year, month, day, TimeSpan(seconds * TimeSpan::kTicksPerSecond));
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  const DateTime start(kUnixStartDays * TimeSpan::kTicksPerDay, DateKind::Utc);
  return start + TimeSpan::FromSeconds(static_cast<double>(seconds));
}

int64_t DateTime::UnixSeconds() const {
  return _ticks / TimeSpan::kTicksPerSecond -
         kUnixStartDays * (TimeSpan::kTicksPerDay / TimeSpan::kTicksPerSecond);
}

int64_t DateTime::ToBinary() const {
  if (_kind == DateKind::Unspecified) return _ticks;
  if (_kind == DateKind::Utc) return _ticks | kUtcMark;
  const int64_t instant = _ticks - UtcOffset().Ticks();
  return (instant < 0 ? instant + kUtcMark : instant) | kLocalMark;
}

std::optional<DateTime> DateTime::FromBinary(int64_t binary) {
  const bool isLocal = binary < 0, isUtc = !isLocal && (binary & kUtcMark) != 0;
  int64_t ticks = binary & (kUtcMark - 1);
  // Clocks ahead of UTC had their first hours of year 1 before it began.
  if (isLocal && ticks > kUtcMark - TimeSpan::kTicksPerDay) ticks -= kUtcMark;
  if (ticks > kLastTick) return std::nullopt;
  if (!isLocal) return DateTime(ticks, isUtc ? DateKind::Utc : DateKind::Unspecified);
  if (ticks >= 0) return DateTime(ticks, DateKind::Utc).ToLocal();
  return DateTime(ticks + Device::UtcOffset(DateTime()).Ticks(), DateKind::Local);
}

std::optional<DateTime> DateTime::Read(std::string_view text, std::string_view pattern) {
  return PatternReader(text).Read(FullPattern(pattern));
}

std::string DateTime::Write(std::string_view pattern) const {
  return PatternWriter(*this).Written(FullPattern(pattern));
}

std::optional<DateTime> DateTime::ReadIso(std::string_view text) {
  for (const std::string_view pattern :
       {"yyyy-MM-ddTHH:mm:ss.FFFFFFFFFK", "yyyy-MM-ddTHH:mmK", "yyyy-MM-dd"}) {
    if (const auto date = Read(text, pattern)) return date;
  }
  return std::nullopt;
}

bool DateTime::FromText(std::string_view text) {
  const auto read = ReadIso(text);
  if (read) *this = *read;
  return read.has_value();
}

int DateTime::Year() const {
  return static_cast<int>(CalendarOf(*this).year());
}
int DateTime::Month() const {
  return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).month()));
}
int DateTime::Day() const {
  return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).day()));
}
WeekDay DateTime::DayOfWeek() const {
  return static_cast<WeekDay>(std::chrono::weekday(DaysOf(*this)).c_encoding());
}
int DateTime::DayOfYear() const {
  return static_cast<int>((_ticks - CutTo(DateUnit::Year)._ticks) / TimeSpan::kTicksPerDay) + 1;
}

TimeSpan DateTime::UtcOffset() const {
  if (_kind == DateKind::Utc) return TimeSpan();
  return _offset ? *_offset : Device::UtcOffset(*this);
}

DateTime DateTime::ToUtc() const {
  return (*this - UtcOffset()).WithKind(DateKind::Utc);
}

DateTime DateTime::ToLocal() const {
  if (_kind == DateKind::Local) return *this;
  const TimeSpan offset = Device::UtcOffset(WithKind(DateKind::Utc));
  DateTime local = (*this + offset).WithKind(DateKind::Local);
  local._offset = offset;
  return local;
}

DateTime DateTime::CutTo(DateUnit unit) const {
  const auto cutTime = [this](int64_t ticks) { return DateTime(_ticks - _ticks % ticks, _kind); };
  switch (unit) {
    case DateUnit::Year:
      return DateTime(Year(), 1, 1).WithKind(_kind);
    case DateUnit::Month:
      return DateTime(Year(), Month(), 1).WithKind(_kind);
    case DateUnit::Day:
      return cutTime(TimeSpan::kTicksPerDay);
    case DateUnit::Hour:
      return cutTime(TimeSpan::kTicksPerHour);
    case DateUnit::Minute:
      return cutTime(TimeSpan::kTicksPerMinute);
    case DateUnit::Second:
      return cutTime(TimeSpan::kTicksPerSecond);
  }
  return *this;
}

DateTime DateTime::AddMonths(int64_t months) const {
  constexpr int64_t kAll = 12 * 9999;
  const int64_t month = 12 * (Year() - 1) + Month() - 1 + std::clamp(months, -kAll, kAll);
  if (month < 0 || month >= kAll) return DateTime(month < 0 ? 0 : kLastTick, _kind);
  const DateTime date(static_cast<int>(month / 12) + 1, static_cast<int>(month % 12) + 1, Day());
  return date.WithKind(_kind) + TimeOfDay();
}

}  // namespace engine
