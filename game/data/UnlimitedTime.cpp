#include "game/data/UnlimitedTime.h"

#include <algorithm>
#include <cstdlib>

#include "game/core/SavedFiles.h"
#include "game/core/TrustedTime.h"
#include "game/data/PlayerProfile.h"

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

void Remember(DateTime now) {
  SavedFiles::Preferences().SetText(kLastSeen, now.ToText());
  SavedFiles::Preferences().Save();
}

}  // namespace

bool UnlimitedTime::IsOverForGood(const DateTime& endUTC) {
  return TrustedTime::Trusted() && endUTC != DateTime() && endUTC <= TrustedTime::datetimeUTC() &&
         endUTC.UnixSeconds() < TrustedTime::Timestamp();
}

void UnlimitedTime::OnLeaving() {
  if (IsClockRight()) Remember(TrustedTime::datetimeUTC());
}

void UnlimitedTime::OnReturning() {
  const auto last = DateTime::ReadIso(SavedFiles::Preferences().GetText(kLastSeen));
  const DateTime now = TrustedTime::datetimeUTC();
  if (!last || *last <= now) return;
  const auto leftOf = [&last](DateTime end) { return std::max(TimeSpan(), end - *last); };
  Remember(now);
  LivesController& lives = PlayerProfile::Instance().livesController();
  if (lives.UnlimitedLivesActive()) lives.SetUnlimitedLivesDuration(leftOf(lives.UnlimitedLivesExpireUTC()));
  BoostersController& boosters = PlayerProfile::Instance().boostersController();
  for (const BoosterType type :
       {BoosterType::Undo, BoosterType::Magnet, BoosterType::Shuffle, BoosterType::ExtraSpace}) {
    DateTime end;
    if (!boosters.IsUnlimitedBoosterActive(type, end)) continue;
    boosters.HardResetUnlimitedTimer(type);
    boosters.AddUnlimitedBooster(type, static_cast<float>(leftOf(end).TotalMinutes()), true);
  }
}

}  // namespace quillmoor
