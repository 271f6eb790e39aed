#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

class Block;
class GridItem;

/// One tap that sent a block off the board, and what both trays hold without it.
struct Move {
  engine::Ref<Block> tappedBlock;
  std::vector<engine::Ref<GridItem>> MovedGridItems;
  std::vector<engine::Ref<Block>> TrayBlocks, SecondaryTrayBlocks;

  /// Takes its items back, the last one first, and gives them in that order.
  std::vector<engine::Ref<GridItem>> Undo() const;
};

/// Remembers the taps of a stage, so that the last one can be taken back.
class MoveManager : public engine::Component {
  WIRED
 public:
  /// Before the block leaves and before its neighbours react.
  void Move(Block& tappedBlock);
  /// An item changed by the latest move. Each item says so itself, whenever it changes.
  void MoveGridItem(GridItem& gridItem);
  /// A block that followed its glued partner.
  void MoveGluedBlock(Block& glued);
  bool CanUndo() const;
  /// Takes the newest one back. After a loss, those are taken back whose blocks were stopped on their way,
  /// and as many of the newest in the tray as make room.
  engine::Task<> Undo();
  /// After a loss: blocks that were stopped on their way return to the board. After a bomb the latest tap is
  /// taken back, too, wherever its block is.
  engine::Task<> ContinueBooster(bool withLast);
  void ClearMoves() { _moves.clear(); }
  bool IsUndoing() const { return _undoing; }
  const std::vector<quillmoor::Move>& moves() const { return _moves; }

 private:
  std::vector<engine::Ref<Block>> NewestInTray(int count) const;
  engine::Task<> TakeBackStoppedAnd(std::vector<engine::Ref<Block>> others);
  static void TakeBack(const quillmoor::Move& move, std::vector<engine::Ref<GridItem>>& undone);
  static bool AnyGridItemUndoing(const std::vector<engine::Ref<GridItem>>& items);
  std::vector<quillmoor::Move> _moves;
  bool _undoing = false;
};

}  // namespace quillmoor
