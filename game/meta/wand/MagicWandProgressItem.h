#pragma once

#include "engine/Scene.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// One win in the row on the play button, or the thing that this win brings.
class MagicWandProgressItem : public engine::Component {
  WIRED
 public:
  /// The cell stands for this win, from 1.
  void SetProgress(int win);

 private:
  engine::Ref<engine::PictureView> rewardInactive, rewardActive;
  engine::Ref<engine::SceneObject> inactiveGroup, activeGroup, rewardInactiveGroup, rewardActiveGroup;
};

}  // namespace quillmoor
