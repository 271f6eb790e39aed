#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The bar over a running level.
class LevelHud : public engine::Component {
  REFLECTED
 public:
  void OpenSettings();
};

}  // namespace quillmoor
