#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Lets its object fly past now and then: forwards along a straight line, and after a while back again.
class FlyByController : public engine::Component {
  REFLECTED
 public:
  enum class FlyState : uint8_t { Forward, Reverse, Waiting };
  FlyState state = FlyState::Forward;

 protected:
  void Awake() override { Initialize(); }
  void Start() override { StartRoutine(CoFly()); }

 private:
  void Initialize();
  engine::Routine CoFly();
  engine::Routine Pass(engine::Vector3 from, engine::Vector3 to);

  float distance = 30;
  float timeToTravel = 3;
  float startDelay = 2;
  engine::Vector2 waitTimeMinMax{0.5f, 5};
  engine::Vector3 _startPos{0}, _endPos{0};
  engine::Quaternion _forwardRot{1, 0, 0, 0}, _revRot{1, 0, 0, 0};
};

}  // namespace quillmoor
