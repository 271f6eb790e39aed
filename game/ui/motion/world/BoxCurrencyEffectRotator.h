#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Rotates its object endlessly around a random axis.
class BoxCurrencyEffectRotator : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Vector3 _axis{0, 1, 0};
};

}  // namespace quillmoor
