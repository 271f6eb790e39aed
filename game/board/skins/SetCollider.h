#pragma once

#include "engine/Scene.h"

namespace engine {
class Collider;
}

namespace quillmoor {

/// Lets an explosion throw its object through others: for a moment nothing hits it.
class SetCollider : public engine::Component {
  WIRED
 public:
  void DisableCollider();
  void EnableCollider();
  void DelayedEnableCollider(float delay);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::Collider> collider{engine::Optional};
};

}  // namespace quillmoor
