#pragma once

#include "game/data/PlayerProfile.h"

namespace quillmoor {

/// An event in which two players collect tokens together. Switched off until it is built; tokens that the
/// player gets are kept all the same.
class PartnerEventManager {
 public:
  static void Initialize() {}
  static bool IsEventActive() { return false; }
  /// It is announced, but has not begun.
  static bool IsEventAnticipation() { return false; }
  static double GetRemainingSeconds() { return 0; }
  /// The server has answered when the player came to the menu.
  static bool IsMainMenuSyncSuccess() { return false; }
  static bool IsCanCollectToken() { return false; }
  static int TokensForCurrentLevel(bool /*isHard*/) { return 0; }
  static void AddTokens(int amount, bool /*isTriggerEvent*/ = true) {
    PlayerProfile::Instance().AddPartnerEventTokens(amount);
  }

  static bool IsEventInProgress() { return false; }
};

}  // namespace quillmoor
