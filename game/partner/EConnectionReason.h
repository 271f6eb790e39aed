#pragma once

namespace quillmoor {

/// Why the partner event needs the server and has not got it.
enum class EConnectionReason : int {
  GenericError,
  ClaimReward,
  MissingPartners,
  MatchmakingFailed,
  EventEnd
};

}  // namespace quillmoor
