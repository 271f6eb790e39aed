#include "game/ui/motion/TutorialMotion.h"

#include "engine/ui/Painter.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TutorialMotion, Component, _textTweens, _imageTweens, _arrowTweens, _collectTween)
OPERATIONS(TutorialMotion, Play)

void TutorialMotion::Awake() {
  for (const Ref<SceneObject>& arrow : _arrowTweens) {
    _startingArrowRotations.push_back(arrow ? arrow->Transform().LocalAngles().z : 0);
  }
}

void TutorialMotion::Play() {
  for (const MotionHandle& motion : std::exchange(_motionHandles, {})) motion.Cancel();
  PopIn(_imageTweens);
  PopIn(_textTweens);
  for (size_t i = 0; i < _arrowTweens.size(); ++i) {
    if (_arrowTweens[i]) SwingIn(*_arrowTweens[i], _startingArrowRotations[i], 0.7f * static_cast<float>(i));
  }
  if (_collectTween) ShowCollect();
}

void TutorialMotion::PopIn(const Parts& parts) {
  float delay = 0;
  for (const Ref<SceneObject>& part : parts) {
    if (part) {
      Keep(
          part->Transform().ScaleTo(1, 0.5f).From(Vector3(0)).Ease(Ease::OutBack).DelayAtStart(delay).Play());
    }
    delay += 0.5f;
  }
}

void TutorialMotion::SwingIn(SceneObject& arrow, float startAngle, float delay) {
  SceneTransform& transform = arrow.Transform();
  transform.SetLocalAngles({0, 0, startAngle + 20});
  Keep(transform.TurnTo(Vector3(0, 0, startAngle), 0.3f)
           .From(Vector3(0, 0, startAngle + 40))
           .Delay(delay + 0.4f)
           .Play());
  Keep(transform.ScaleTo(1, 0.3f).From(Vector3(0)).Ease(Ease::OutBack).DelayAtStart(delay + 0.3f).Play());
}

void TutorialMotion::ShowCollect() {
  Group& group = _collectTween->GetOrAdd<Group>();
  group.SetAlpha(1);
  Keep(_collectTween->Transform().ScaleTo(1, 0.3f).From(Vector3(0)).DelayAtStart(3).Play());
  Keep(group.FadeTo(0, 1).From(1).Ease(Ease::InQuad).Delay(4).Loops(-1, LoopKind::BackAndForth).Play());
}

}  // namespace quillmoor
