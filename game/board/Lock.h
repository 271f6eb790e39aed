#pragma once

#include "game/board/GridItem.h"

namespace quillmoor {

/// Blocks its spot until a key of the same number opens it.
class Lock : public GridItem {
  WIRED
 public:
  int lockIndex = 0;

  void SetLockIndex(int index);
  bool IsUnlocked() const { return _unlocked; }
  engine::Task<> Unlock();
  /// A key is on its way: the move that sent it also changes this lock.
  void RecordUnlock() { RecordChange(); }
  /// Where the key goes in.
  engine::SceneObject& KeyHole() const { return *_keyHole; }

  void Undo() override;
  bool IsUndoing() override { return false; }
  engine::Ref<GridSpot> GetGridSpot() override { return _lockGridSpot; }
  void Setup(engine::Ref<GridSpot> gridSpot, const ZoneDataDiorama*) override { _lockGridSpot = gridSpot; }

 private:
  engine::Ref<engine::SceneObject> lockTransform, _keyHole;
  engine::Ref<GridSpot> _lockGridSpot{engine::Optional};
  bool _unlocked = false;
  engine::CancelSource _unlock{*this};
};

}  // namespace quillmoor
