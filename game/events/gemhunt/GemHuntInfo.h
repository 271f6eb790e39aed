#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A label that tells what won levels bring, as long as they do. It is only there when hard ones bring more.
class GemHuntInfo : public engine::Component {
  WIRED
 protected:
  void Start() override;
  void Update() override;
};

}  // namespace quillmoor
