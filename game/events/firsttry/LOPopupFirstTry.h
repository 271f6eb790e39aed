#pragma once

#include "game/events/LiveOpPopup.h"
#include "game/events/ranking/LeaderData.h"

namespace quillmoor {

class LeaderboardView;
class StreakMeter;

/// The race for points as its screen shows it.
struct FirstTryShow {
  LeaderEntries leaders;
  int winStreak = 0;
  bool isOver = false;
  int place = 1;
  Reward prize;  // that the player has just received
};

/// How the player stands among those who collect points for levels won at the first try.
class LOPopupFirstTry : public LiveOpPopup {
  WIRED
 public:
  void ShowRace(const FirstTryShow& race);

 private:
  engine::Task<> Present(FirstTryShow race);

  engine::Ref<LeaderboardView> leaderboard;
  engine::Ref<StreakMeter> meter;
  engine::Ref<engine::Label> _next;                       // what the next win brings
  engine::Ref<engine::SceneObject> _streak, lblFinished;  // one of them shows
};

}  // namespace quillmoor
