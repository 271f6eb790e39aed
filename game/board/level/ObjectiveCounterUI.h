#pragma once

#include "game/core/NullableSingletonBehaviour.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Counts the blocks that are gone, or the buses that have left, and hops a little each time.
class ObjectiveCounterUI : public NullableSingletonBehaviour<ObjectiveCounterUI> {
  WIRED
 public:
  /// Call it after every change. Nothing happens where there is no counter.
  static void RefreshUI(bool instant);

 protected:
  bool dontDestroyOnLoad() const override { return false; }
  void Awake() override;

 private:
  void DoRefreshUI(bool instant);

  engine::Ref<engine::Label> _objectiveText;
  engine::Ref<engine::SceneObject> _blockIcon, _busIcon;
  engine::MotionHandle shakeMotion;
};

}  // namespace quillmoor
