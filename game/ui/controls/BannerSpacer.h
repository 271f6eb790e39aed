#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Keeps an element above the strip of advertising at the bottom of the screen, as soon as there is one.
class BannerSpacer : public engine::Component {
  WIRED
 public:
  /// A short screen is full without the strip, or with it but nothing `more`.
  static bool HasRoom(float more = 0);

 protected:
  void Awake() override { _initialPosition = Transform().LocalPosition(); }
  void OnEnable() override;
  void Update() override;

 private:
  static float HeightNow();
  engine::Vector3 PlaceAbove(float height) const { return _initialPosition + engine::Vector3(0, height, 0); }

  engine::Vector3 _initialPosition{0};
  float _height = 0;  // of the strip, and what stands on it, for which it makes room
  float _seconds = 0.25f;
};

}  // namespace quillmoor
