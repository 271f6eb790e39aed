#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Turns a wheel on and on, such as the one that shows that something loads.
class RotationConstant : public engine::Component {
  WIRED
 protected:
  void Update() override;

 private:
  static constexpr float _rotationAmount = 200;  // degrees a second
  engine::Ref<engine::SceneObject> _spinner{engine::Optional};
};

}  // namespace quillmoor
