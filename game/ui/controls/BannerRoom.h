#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Leaves room for the strip of advertising below everything in a column that reaches down to it.
class BannerRoom : public engine::Component {
  WIRED
 protected:
  void OnEnable() override;
  void Update() override;

 private:
  void MakeRoom(float height);

  float _height = 0;  // of the strip that has its room
};

}  // namespace quillmoor
