#include "game/ui/motion/UnlockMotion.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UnlockMotion, Component, _lockBody, _lockHead, _playOnEnable)
OPERATIONS(UnlockMotion, Unlock, Reset)

namespace {
constexpr float kRattle = 0.8f;  // seconds until the lock springs open
}

void UnlockMotion::OnEnable() {
  RememberRest();
  if (_playOnEnable) Unlock();
}

void UnlockMotion::RememberRest() {
  if (std::exchange(_isRestKnown, true)) return;
  _lockHeadStartPos = _lockHead->Transform().LocalPosition();
  _lockHeadStartRot = _lockHead->Transform().LocalAngles();
  _lockBodyStartRot = _lockBody->Transform().LocalAngles();
  _startScale = Transform().LocalScale();
}

void UnlockMotion::Unlock() {
  SceneTransform& head = _lockHead->Transform();
  const Vector3 place = head.LocalPosition();
  head.SetLocalPosition({12, place.y, place.z});
  Transform().PunchPosition({10, 0, 0}, kRattle).Play();
  const auto tilt = [](SceneTransform& part, float degrees) {
    part.TurnTo(Vector3(0, 0, degrees), 0.3f).From(Vector3(0)).Ease(Ease::OutBack).Delay(kRattle).Play();
  };
  tilt(head, -20);
  tilt(_lockBody->Transform(), 10);
  head.MoveLocalXTo(17, 0.1f).From(12).Ease(Ease::OutQuad).Delay(kRattle).Play();
  Transform()
      .ScaleTo(Transform().LocalScale() * 1.1f, 0.3f)
      .Ease(Ease::OutQuad)
      .Loops(2, LoopKind::BackAndForth)
      .DelayEveryLoop(kRattle)
      .Play();
}

void UnlockMotion::Reset() {
  _lockHead->Transform().SetLocalPosition(_lockHeadStartPos);
  _lockHead->Transform().SetLocalAngles(_lockHeadStartRot);
  _lockBody->Transform().SetLocalAngles(_lockBodyStartRot);
  Transform().SetLocalScale(_startScale);
}

}  // namespace quillmoor
