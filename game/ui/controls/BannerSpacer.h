#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Keeps an element above the strip of advertising at the bottom of the screen.
class BannerSpacer : public engine::Component {
  WIRED
 protected:
  void Awake() override { _initialPosition = Transform().LocalPosition(); }
  void OnEnable() override;

 private:
  engine::Vector3 _initialPosition{0};
};

}  // namespace quillmoor
