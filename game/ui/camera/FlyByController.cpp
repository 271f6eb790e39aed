#include "game/ui/camera/FlyByController.h"

#include "engine/Random.h"

namespace quillmoor {

using namespace engine;

COMPONENT(FlyByController, Component, distance, timeToTravel, startDelay, waitTimeMinMax)

void FlyByController::Initialize() {
  _startPos = Transform().Position();
  _endPos = _startPos + Transform().Forward() * distance;
  _forwardRot = Transform().Rotation();
  _revRot = glm::angleAxis(glm::pi<float>(), Vector3(0, 1, 0)) * _forwardRot;
}

Routine FlyByController::CoFly() {
  co_await Seconds(startDelay);
  bool isOnTheWayOut = true;
  while (true) {
    state = isOnTheWayOut ? FlyState::Forward : FlyState::Reverse;
    co_await (isOnTheWayOut ? Pass(_startPos, _endPos) : Pass(_endPos, _startPos));
    Transform().SetRotation(isOnTheWayOut ? _revRot : _forwardRot);
    state = FlyState::Waiting;
    isOnTheWayOut = !isOnTheWayOut;
    co_await Seconds(Random::Number(waitTimeMinMax.x, waitTimeMinMax.y));
  }
}

Routine FlyByController::Pass(Vector3 from, Vector3 to) {
  float elapsed = 0;
  do {
    Transform().SetPosition(Blend(from, to, std::min(elapsed / std::max(timeToTravel, 1e-3f), 1.0f)));
    elapsed += Clock::DeltaTime();
    co_await EndOfFrame();
  } while (elapsed < timeToTravel);
}

}  // namespace quillmoor
