#pragma once

#include <string>

#include "game/partner/LastSeenProgression.h"

namespace quillmoor {

/// Saves on this device which scores of each partnership the player has seen.
class LastSeenStore {
 public:
  /// Returns scores of 0 if the player has never looked at the partnership.
  static LastSeenProgression Get(const std::string& partnershipId);
  static void Put(const std::string& partnershipId, const LastSeenProgression& seen);
  static void Forget();
};

}  // namespace quillmoor
