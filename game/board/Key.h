#pragma once

#include "game/board/GridItem.h"

namespace quillmoor {

class Lock;

/// Once it has a way out, it flies to a lock of its number and opens it.
class Key : public GridItem {
  WIRED
 public:
  int keyIndex = 0;

  void SetKeyIndex(int index);
  bool IsCollected() const { return _collected; }
  /// After every move.
  void BlockUnblocked();

  void Undo() override;
  bool IsUndoing() override { return false; }
  engine::Ref<GridSpot> GetGridSpot() override { return _keyGridSpot; }
  void Setup(engine::Ref<GridSpot> gridSpot, const ZoneDataDiorama*) override { _keyGridSpot = gridSpot; }

 private:
  void Collect(const std::vector<engine::Ref<GridSpot>>& path);
  engine::Task<> FlyToLock(engine::Ref<Lock> lock, engine::Vector3 hop);
  /// One key opens one lock and takes all keys of its number off the board.
  void RemoveDuplicateKeys();
  void Vanish();

  engine::Ref<engine::SceneObject> keyTransform, _inner;
  engine::Ref<GridSpot> _keyGridSpot{engine::Optional};
  bool _collected = false;
  engine::CancelSource _collect{*this};
};

}  // namespace quillmoor
