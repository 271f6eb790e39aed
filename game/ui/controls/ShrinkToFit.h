#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Scales its object down if the parent's box is not high enough for it.
class ShrinkToFit : public engine::Component {
  REFLECTED
 protected:
  void LateUpdate() override;
};

}  // namespace quillmoor
