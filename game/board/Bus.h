#pragma once

#include "game/board/GridItem.h"

namespace quillmoor {

class Block;
class Tray;

/// Takes blocks of its colour out of the tray and drives off once its seats are full.
class Bus : public GridItem {
  WIRED
 public:
  engine::Ref<Tray> tray;  // its seats
  float speed = 22;

  void SetColorIndex(int index);
  int GetColorIndex() const { return _colorIndex; }
  void AddBlock(Block& block);
  bool IsFilled() const;
  bool CanBoard() const { return !_moving; }
  bool Moving() const { return _moving; }
  void DriveTo(engine::Vector3 position) { DriveToAtSpeed(position, speed); }
  void DriveToAtSpeed(engine::Vector3 position, float speedOverride);
  /// Where the bus behind it stops.
  engine::Vector3 CalculateNextFrontPosition(engine::Vector3 stopPos) const;

  void Undo() override;
  bool IsUndoing() override { return _undoing; }
  engine::Ref<GridSpot> GetGridSpot() override { return {}; }
  void Setup(engine::Ref<GridSpot>, const ZoneDataDiorama*) override {}

 private:
  engine::Task<> Drive(engine::Vector3 position, float seconds);
  engine::Task<> SettleUndo();

  engine::Ref<engine::SceneObject> _front;
  int _colorIndex = 0;
  bool _moving = false, _undoing = false;
  engine::CancelSource _driving{*this}, _settling{*this};
};

}  // namespace quillmoor
