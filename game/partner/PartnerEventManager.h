#pragma once

#include "game/data/PlayerProfile.h"

namespace quillmoor {

/// An event in which two players collect tokens together. Switched off until it is built; tokens that the
/// player gets are kept all the same.
class PartnerEventManager {
 public:
  static void Initialize() {}
  static bool IsEventActive() { return false; }
  static engine::Task<> MainMenuSyncAsync() { co_return; }
  static bool IsCanCollectToken() { return false; }
  static void AddTokens(int amount, bool /*isTriggerEvent*/ = true) {
    PlayerProfile::Instance().AddPartnerEventTokens(amount);
  }
};

}  // namespace quillmoor
