#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Leaves room for the ad banner at the bottom of a column that reaches down to it.
class BannerMargin : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;
  void Update() override;

 private:
  void MakeRoom(float height);

  float _height = 0;  // of the room left for the banner
};

}  // namespace quillmoor
