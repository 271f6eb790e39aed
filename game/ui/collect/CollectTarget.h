#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// What rewards fly to, such as a counter's icon: it bounces when one arrives. It remembers its size at rest
/// from before the first bounce, so that many arrivals never make it grow.
class CollectTarget : public engine::Component {
  REFLECTED
 public:
  static CollectTarget& On(engine::SceneObject& target);
  void Bounce();

 protected:
  void OnDisable() override;

 private:
  engine::Vector3 _rest{1};
  engine::MotionHandle _bounce;
};

}  // namespace quillmoor
