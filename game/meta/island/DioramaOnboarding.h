#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Component of a hint that is visible only when the player builds for the first time.
class DioramaOnboarding : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
};

}  // namespace quillmoor
