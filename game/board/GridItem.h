#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class BoardMoodManager;
class GameManager;
class Grid;
class GridSpot;
class ZoneDataDiorama;

/// Whatever stands on a spot of the board: a block, a barrel, a key. The board and the running level know
/// items only by this.
class GridItem : public engine::Component {
  WIRED
 public:
  /// Back to how it was before the move that is taken back.
  virtual void Undo() = 0;
  /// The undo waits for items that still move.
  virtual bool IsUndoing() = 0;
  virtual engine::Ref<GridSpot> GetGridSpot() = 0;
  /// The colour indices of the blocks that it still hides.
  virtual std::vector<int> GetColors() { return {}; }
  virtual bool HasBlocksLeft() { return false; }
  /// Takes one hidden block of that colour away; `update` shows it at once.
  virtual void RemoveColor(int /*color*/, bool /*update*/) {}
  /// A tap or a hit that can do nothing here: a short shake.
  virtual void Stuck();
  /// Once, when the board is built.
  virtual void Setup(engine::Ref<GridSpot> gridSpot, const ZoneDataDiorama* zone) = 0;

 protected:
  /// Null while no level runs.
  static BoardMoodManager* _moodManager();
  static GameManager& Game();
  /// The board that it stands on.
  Grid& Board();
  /// The latest move changed it: an undo of that move calls `Undo` here.
  void RecordChange();

 private:
  engine::Routine StuckHaptics();
};

/// Where blocks leave the board.
class Exit : public GridItem {
  WIRED
 public:
  void Undo() override {}
  bool IsUndoing() override { return false; }
  engine::Ref<GridSpot> GetGridSpot() override { return {}; }
  void Setup(engine::Ref<GridSpot>, const ZoneDataDiorama*) override {}
};

}  // namespace quillmoor
