#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// The places at which so many rewards rest side by side before they fly on.
class CollectSlots : public engine::Component {
  WIRED
 public:
  /// None beyond the last one.
  engine::Ref<engine::SceneObject> At(int index) const;

 private:
  std::vector<engine::Ref<engine::SceneObject>> slots;
};

}  // namespace quillmoor
