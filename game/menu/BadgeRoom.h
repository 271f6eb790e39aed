#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Keeps the badges at the menu's sides clear of what stands below them: on a short screen all shrink alike,
/// as far as the fuller side needs.
class BadgeRoom : public engine::Component {
  WIRED
 public:
  float raised = 0;  // their lowest place, above the usual one

 protected:
  void LateUpdate() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> _columns;  // each hangs on the upper edge
  float _above = 154, _below = 460;
};

}  // namespace quillmoor
