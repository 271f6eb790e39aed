#pragma once

#include <memory>
#include <string>

#include "engine/Scene.h"

namespace oakmere::api {
class FeatureInstanceListReq;
class FeatureInstanceListResp;
class GetPendingGiftsResp;
class GetPlayerProfileResp;
}  // namespace oakmere::api

namespace quillmoor {

/// The game's calls to its server. A call that fails says so in the log and yields none.
/// Switched off until it is built.
class NetworkClientHandler {
 public:
  static void WriteLeaderboardRecord(int) {}
};

}  // namespace quillmoor
