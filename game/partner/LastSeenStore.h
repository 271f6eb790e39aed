#pragma once

#include <string>

#include "game/partner/LastSeenProgression.h"

namespace quillmoor {

/// Remembers on this phone how each partnership stood when the player last looked at it.
class LastSeenStore {
 public:
  /// All 0 for one that was never seen.
  static LastSeenProgression Get(const std::string& partnershipId);
  static void Put(const std::string& partnershipId, const LastSeenProgression& seen);
  static void Forget();
};

}  // namespace quillmoor
