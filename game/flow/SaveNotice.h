#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Warns the player that the game cannot be saved on this device. Appears for some seconds after the first
/// failure, and again in each new scene.
class SaveNotice : public engine::Component {
  REFLECTED
 public:
  bool IsShown() const { return _notice->IsActive(); }

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Ref<engine::SceneObject> _notice;
  float _seconds = 8;
  float _left = 0;
};

}  // namespace quillmoor
