#include "game/data/UnlimitedTime.h"

#include <algorithm>
#include <cstdlib>

#include "game/core/SavedFiles.h"
#include "game/core/TrustedTime.h"

namespace quillmoor {

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr const char* kLastSeen = "UnlimitedTime.lastSeen";

bool IsClockRight() {
  constexpr int64_t kDifference = 300;  // seconds
  return TrustedTime::Trusted() &&
         std::abs(TrustedTime::datetimeUTC().UnixSeconds() - TrustedTime::Timestamp()) < kDifference;
}

}  // namespace

DateTime UnlimitedTime::Now() {
  const DateTime clock = TrustedTime::datetimeUTC();
  if (clock >= _lastSeen) return clock;
  const DateTime byServer =
      TrustedTime::Trusted() ? DateTime::FromUnixSeconds(TrustedTime::Timestamp()) : DateTime();
  return std::max(clock + _behind, byServer);
}

bool UnlimitedTime::IsOverForGood(const DateTime& endUTC) {
  return TrustedTime::Trusted() && endUTC != DateTime() && endUTC <= Now() &&
         endUTC.UnixSeconds() < TrustedTime::Timestamp();
}

void UnlimitedTime::OnLeaving() {
  if (TrustedTime::datetimeUTC() >= _lastSeen && !IsClockRight()) return;
  SavedFiles::Preferences().SetText(kLastSeen, Now().ToText());
  SavedFiles::Preferences().Save();
}

void UnlimitedTime::OnReturning() {
  _lastSeen = DateTime::ReadIso(SavedFiles::Preferences().GetText(kLastSeen)).value_or(DateTime());
  _behind = std::max(TimeSpan(), _lastSeen - TrustedTime::datetimeUTC());
}

}  // namespace quillmoor
