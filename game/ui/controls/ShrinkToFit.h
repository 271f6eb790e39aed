#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Becomes smaller where the box around it is too low for it.
class ShrinkToFit : public engine::Component {
  REFLECTED
 protected:
  void LateUpdate() override;
};

}  // namespace quillmoor
