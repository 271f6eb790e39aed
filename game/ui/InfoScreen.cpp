#include "game/ui/InfoScreen.h"

#include <algorithm>

namespace quillmoor {

using namespace engine;

COMPONENT(InfoScreen, Popup, _imageTweens, _textTweens, _arrowTweens, _collectTween, _collectStart)

void InfoScreen::Show(bool isInstant) {
  Popup::Show(isInstant);
  if (_rests.empty()) RememberSizes();
  for (const MotionHandle& motion : std::exchange(_motions, {})) motion.Cancel();
  PopInByTurns(_imageTweens, 0);
  PopInByTurns(_textTweens, 0.2f);
  ArrowTweens(0.3f);
  PopIn(_collectTween, 0.3f, Ease::Linear, _collectStart);
}

void InfoScreen::RememberSizes() {
  Parts all = _imageTweens;
  all.insert(all.end(), _textTweens.begin(), _textTweens.end());
  all.insert(all.end(), _arrowTweens.begin(), _arrowTweens.end());
  all.push_back(_collectTween);
  for (const Ref<SceneObject>& part : all) {
    if (part) _rests.push_back({part, part->Transform().LocalScale(), part->Transform().LocalAngles()});
  }
}

const InfoScreen::Rest& InfoScreen::RestOf(const Ref<SceneObject>& part) const {
  return *std::ranges::find(_rests, part, &Rest::part);
}

void InfoScreen::PopIn(const Ref<SceneObject>& part, float seconds, Ease ease, float start) {
  if (!part) return;
  _motions.push_back(part->Transform()
                         .ScaleTo(RestOf(part).scale, seconds)
                         .From(Vector3(0))
                         .Ease(ease)
                         .DelayAtStart(start)
                         .Play());
}

void InfoScreen::PopInByTurns(const Parts& parts, float start) {
  for (size_t i = 0; i < parts.size(); ++i)
    PopIn(parts[i], 0.5f, Ease::OutBack, start + 0.5f * static_cast<float>(i));
}

void InfoScreen::ArrowTweens(float start) {
  int flip = 1;
  for (size_t i = 0; i < _arrowTweens.size(); ++i, flip = -flip)
    ArrowTween(_arrowTweens[i], flip, start + 0.7f * static_cast<float>(i));
}

void InfoScreen::ArrowTween(const Ref<SceneObject>& arrow, int flip, float start) {
  if (!arrow) return;
  PopIn(arrow, 0.3f, Ease::OutBack, start);
  const Vector3 rest = RestOf(arrow).angles;
  _motions.push_back(arrow->Transform()
                         .TurnTo(rest, 0.3f)
                         .From(rest + Vector3(0, 0, 20 * flip))
                         .Ease(Ease::OutBack)
                         .DelayAtStart(start + 0.1f)
                         .Play());
}

}  // namespace quillmoor
