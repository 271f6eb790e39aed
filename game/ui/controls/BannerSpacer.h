#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Keeps an element above the strip of advertising at the bottom of the screen, as soon as there is one.
class BannerSpacer : public engine::Component {
  WIRED
 public:
  /// The strip would not lie on the element.
  bool HasMadeRoom() const;

 protected:
  void Awake() override { _initialPosition = Transform().LocalPosition(); }
  void OnEnable() override;
  void Update() override;

 private:
  void MakeRoom(float height);

  engine::Vector3 _initialPosition{0};
  float _height = 0;  // of the strip, and what stands on it, for which it makes room
};

}  // namespace quillmoor
