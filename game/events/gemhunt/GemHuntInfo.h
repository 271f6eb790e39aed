#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A label that tells what won levels bring. It is only there when hard ones bring more.
class GemHuntInfo : public engine::Component {
  WIRED
 protected:
  void Start() override;
};

}  // namespace quillmoor
