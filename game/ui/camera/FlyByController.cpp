#include "game/ui/camera/FlyByController.h"

#include "engine/Random.h"

namespace quillmoor {

using namespace engine;

COMPONENT(FlyByController, Component, distance, timeToTravel, startDelay, waitTimeMinMax)

void FlyByController::Initialize() {
  startPos = Transform().Position();
  endPos = startPos + Transform().Forward() * distance;
  forwardRot = Transform().Rotation();
  revRot = glm::angleAxis(glm::pi<float>(), Vector3(0, 1, 0)) * forwardRot;
}

Routine FlyByController::CoFly() {
  co_await Seconds(startDelay);
  bool isOnTheWayOut = true;
  while (true) {
    state = isOnTheWayOut ? FlyState::Forward : FlyState::Reverse;
    co_await (isOnTheWayOut ? Pass(startPos, endPos) : Pass(endPos, startPos));
    Transform().SetRotation(isOnTheWayOut ? revRot : forwardRot);
    state = FlyState::Waiting;
    isOnTheWayOut = !isOnTheWayOut;
    co_await Seconds(Random::Number(waitTimeMinMax.x, waitTimeMinMax.y));
  }
}

Routine FlyByController::Pass(Vector3 from, Vector3 to) {
  float elapsed = 0;
  do {
    Transform().SetPosition(Blend(from, to, std::min(elapsed / std::max(timeToTravel, 1e-3f), 1.0f)));
    elapsed += Clock::Frame();
    co_await EndOfFrame();
  } while (elapsed < timeToTravel);
}

}  // namespace quillmoor
