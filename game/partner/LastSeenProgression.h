#pragma once

#include "engine/Fields.h"

namespace oakmere::api {
enum CollabEventPartnership_PartnershipStatus : int;
}

namespace quillmoor {

/// Scores and status of a partnership when the player last looked at it; all 0 if the player never did.
struct LastSeenProgression {
  oakmere::api::CollabEventPartnership_PartnershipStatus status{};
  int playerProgression = 0;
  int partnerProgression = 0;
  FIELDS(status, playerProgression, partnerProgression)
};

}  // namespace quillmoor
