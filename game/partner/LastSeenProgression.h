#pragma once

#include "engine/Fields.h"

namespace oakmere::api {
enum CollabEventPartnership_PartnershipStatus : int;
}

namespace quillmoor {

/// How a partnership stood when the player last looked at it; all 0 for one that was never seen.
struct LastSeenProgression {
  oakmere::api::CollabEventPartnership_PartnershipStatus status{};
  int playerProgression = 0;
  int partnerProgression = 0;
  FIELDS(status, playerProgression, partnerProgression)
};

}  // namespace quillmoor
