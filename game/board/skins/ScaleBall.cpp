#include "game/board/skins/ScaleBall.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ScaleBall, Component, bounceDuration)

namespace {

/// Flat and wide at first, then it swings back.
const Curve animationCurveForward({{0, 1, 0, 0}, {0.25f, 0.65f, 0, 0}, {0.6f, 1.12f, 0, 0}, {1, 1, 0, 0}});
const Curve animationCurveSides({{0, 1, 0, 0}, {0.25f, 1.22f, 0, 0}, {0.6f, 0.94f, 0, 0}, {1, 1, 0, 0}});

}  // namespace

void ScaleBall::OnEnable() {
  _lastPos = Transform().Position();
}

void ScaleBall::Update() {
  const Vector3 now = Transform().Position();
  const Vector3 way = now - std::exchange(_lastPos, now);
  if (Clock::DeltaTime() > 0) _direction = Vector3(way.x, 0, way.z) / Clock::DeltaTime();
}

void ScaleBall::Bounce(Vector3 newDirection) {
  if (const Ref<SceneObject> parent = Owner().Parent(); parent && glm::length(newDirection) > 0) {
    parent->Transform().LookAt(parent->Transform().Position() + newDirection);
  }
  Squash().Forget();
}

Task<> ScaleBall::Squash() {
  co_await CancelledBy(_bounce.Restart());
  co_await Motion(Property{*this, [] { return 0.0f; },
                           [this](float fraction) {
                             const float sides = animationCurveSides.At(fraction);
                             Transform().SetLocalScale({sides, sides, animationCurveForward.At(fraction)});
                           }},
                  1.0f, bounceDuration);
}

}  // namespace quillmoor
