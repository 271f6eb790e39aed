#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Target of flying rewards, such as a counter's icon, which bounces when one arrives. Keeps the scale from
/// before the first bounce, so that many arrivals never make it grow.
class CollectTarget : public engine::Component {
  REFLECTED
 public:
  /// Returns the `CollectTarget` of an object; adds one if it has none.
  static CollectTarget& On(engine::SceneObject& target);
  void Bounce();

 protected:
  void OnDisable() override;

 private:
  engine::Vector3 _rest{1};
  engine::MotionHandle _bounce;
};

}  // namespace quillmoor
