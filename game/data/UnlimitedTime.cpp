#include "game/data/UnlimitedTime.h"

#include "game/core/TrustedTime.h"

namespace quillmoor {

bool UnlimitedTime::IsOverForGood(const engine::DateTime& endUTC) {
  return TrustedTime::Trusted() && endUTC != engine::DateTime() && endUTC <= TrustedTime::datetimeUTC() &&
         endUTC.UnixSeconds() < TrustedTime::Timestamp();
}

}  // namespace quillmoor
