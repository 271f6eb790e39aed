#pragma once

#include <vector>

#include "game/events/LiveOpPopup.h"

namespace engine {
class Label;
class StageView;
}  // namespace engine

namespace quillmoor {

class BombRacePlayer;
class StreakMeter;
struct BombRaceShow;

/// How the bomb race goes: each push that the player has not seen moves the bomb, and at the end it bursts.
class LOPopupBombRace : public LiveOpPopup {
  WIRED
 public:
  /// The prize has been paid already; until the show is over there is no button to close.
  void ShowRace(const BombRaceShow& race);

 private:
  engine::Task<> Present(BombRaceShow race);
  engine::Task<> AnimateActionHistory(BombRaceShow race);
  engine::Task<> End(BombRaceShow race);

  engine::Ref<engine::StageView> _world;
  std::vector<engine::Ref<BombRacePlayer>> _racers;  // the player, and the opponent
  engine::Ref<engine::Label> _won, _multiplier;
  engine::Ref<StreakMeter> meter;
};

}  // namespace quillmoor
