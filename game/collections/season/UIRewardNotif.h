#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows a dot, wherever it is put, while the pass has something to claim.
class UIRewardNotif : public engine::Component {
  WIRED
 protected:
  void Start() override;

 private:
  void Redraw();
  engine::Ref<engine::SceneObject> notification;
};

}  // namespace quillmoor
