#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Label that explains how many pickaxes a won level gives. Shown while the hunt runs, unless hard levels
/// give as many as others.
class GemHuntInfo : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
  void Update() override;
};

}  // namespace quillmoor
