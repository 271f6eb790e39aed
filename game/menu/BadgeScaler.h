#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Scales the badges at the sides of the menu, so that they do not overlap what is below them on a short
/// screen. Both sides get the scale that the fuller one needs.
class BadgeScaler : public engine::Component {
  REFLECTED
 public:
  float raised = 0;  // how much higher than usual the badges must end

 protected:
  void LateUpdate() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> _columns;  // each is anchored to the upper edge
  float _above = 154, _below = 460;
};

}  // namespace quillmoor
