#pragma once

#include "game/board/GridSpot.h"

namespace engine {
class ModelView;
}

namespace quillmoor {

/// Blocks its spot until a key of the same number opens it.
class Lock : public GridItem {
  REFLECTED
 public:
  int lockIndex = 0;

  void SetLockIndex(int index);
  bool IsUnlocked() const { return _unlocked; }
  engine::Task<> Unlock();
  /// Object at the opening for the key.
  engine::SceneObject& KeyHole() const { return *_keyHole; }

  void Undo() override;
  bool IsUndoing() override { return false; }
  engine::Ref<GridSpot> GetGridSpot() override { return _lockGridSpot; }
  void Setup(engine::Ref<GridSpot> gridSpot, const ZoneDataDiorama*) override { _lockGridSpot = gridSpot; }

 protected:
  void Awake() override { _topPlace = lockTopTransform->Transform().LocalPosition(); }

 private:
  engine::Ref<engine::SceneObject> lockTransform, lockTopTransform, _keyHole;
  engine::Ref<engine::ModelView> _floor;
  engine::Vector3 _topPlace{0};
  engine::Ref<GridSpot> _lockGridSpot{engine::Optional};
  bool _unlocked = false;
  engine::CancelSource _unlock{*this};
};

}  // namespace quillmoor
