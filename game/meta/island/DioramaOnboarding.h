#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows itself only when the player builds for the first time.
class DioramaOnboarding : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
};

}  // namespace quillmoor
