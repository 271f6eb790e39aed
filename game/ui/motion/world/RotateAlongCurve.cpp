#include "game/ui/motion/world/RotateAlongCurve.h"

#include <cmath>

#include "engine/Random.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RotateAlongCurve, Component, rotateCurve, rotateSpeed, rotateVector, local, randomizeStart)

void RotateAlongCurve::Start() {
  const std::vector<CurveKey>& keys = rotateCurve.Keys();
  if (randomizeStart && keys.size() >= 2) _offset = Random::Number(keys[0].time, keys[1].time);
}

void RotateAlongCurve::Update() {
  const auto round = static_cast<float>(std::fmod(Clock::Now() * rotateSpeed + _offset, 1.0));
  Transform().SetLocalAngles(rotateVector * rotateCurve.At(round));
  if (!local) Transform().SetRotation(Transform().LocalRotation());
}

}  // namespace quillmoor
