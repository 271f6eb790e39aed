#include "game/ui/text/LabelEntryAnimation.h"

#include "engine/ui/Painter.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LabelEntryAnimation, Component, _canvas)

Task<> LabelEntryAnimation::Animate(bool onlyEntry) {
  co_await CancelledBy(_animation.Restart());
  constexpr float kWay = 100;
  SceneTransform& place = _canvas->Transform();
  if (!_restHeight) _restHeight = place.LocalPosition().y;
  const float rest = *_restHeight;
  const MotionHandle fadeIn = _canvas->FadeTo(1, 0.4f).Play();
  co_await place.MoveLocalYTo(rest, 0.5f).From(rest - kWay).Ease(Ease::OutBack);
  if (onlyEntry) co_return;
  co_await Seconds(1.5f);
  if (!_canvas) co_return;
  fadeIn.Cancel();
  _canvas->FadeTo(0, 0.3f).Play();
  co_await _canvas->Transform().MoveLocalYTo(rest + kWay, 0.3f);
  co_await Seconds(0.2f);
}

}  // namespace quillmoor
