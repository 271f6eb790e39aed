#pragma once

#include <string>

#include "engine/Scene.h"

namespace quillmoor {

/// Holds what stands on the interface over a thing on a stage: names, numbers, prizes. It hangs on the middle
/// of the `StageView`'s box.
class StageTag : public engine::Component {
  WIRED
 protected:
  void LateUpdate() override;

 private:
  std::string _follows;      // the thing's name on the stage
  engine::Vector3 _from{0};  // from its place
  engine::Ref<engine::SceneObject> _thing{engine::Optional};
};

}  // namespace quillmoor
