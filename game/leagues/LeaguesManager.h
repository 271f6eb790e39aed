#pragma once

#include "engine/Scene.h"
#include "engine/time/DateTime.h"
#include "game/data/League.h"

namespace quillmoor {

class PopupParameters;

/// The weekly leagues. Switched off until it is built.
class LeaguesManager {
 public:
  static inline engine::Event<> onNewLeagueInitialized;
  static League GetCurrentLeague() { return League::None; }

  static bool unlocked() { return false; }
  static int score() { return 0; }
  static int playerRank() { return 0; }
  static engine::DateTime leagueEndTime() { return {}; }
  static void StartNewLeagueAfterLongAbsence(engine::TimeSpan) {}
  static void DeleteSavedReward() {}
  static void ShowResult(const PopupParameters&) {}
  /// The leagues are open, and the player has never looked at them.
  static bool CanOpenTutorial() { return false; }
  static void ShowTutorial(const PopupParameters&) {}
};

}  // namespace quillmoor
