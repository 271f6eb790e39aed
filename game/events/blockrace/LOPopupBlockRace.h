#pragma once

#include "game/events/LiveOpPopup.h"

namespace engine {
class StageView;
}

namespace quillmoor {

struct BlockRaceShow;

/// How the block race goes: all walk to where they are now, and who has finished jumps onto a podium.
class LOPopupBlockRace : public LiveOpPopup {
  WIRED
 public:
  /// The player's prize has been paid already; until it is shown there is no button to close.
  void ShowRace(const BlockRaceShow& race);

 private:
  engine::Task<> Present(BlockRaceShow race);
  engine::Task<> FindPlayers();
  /// In place of the goal: over the track it would cover those who are still on their way.
  void TellEnd();

  engine::Ref<engine::StageView> _world;
  engine::Ref<engine::SceneObject> _overlay;  // around what is written over the track
  std::vector<engine::Ref<engine::Label>> _names, _signs;
  std::vector<engine::Ref<engine::SceneObject>> _tags;  // with the names
};

}  // namespace quillmoor
