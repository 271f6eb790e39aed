#include "game/ui/collect/CollectTarget.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectTarget, Component)

CollectTarget& CollectTarget::On(SceneObject& target) {
  if (const Ref<CollectTarget> known = target.Find<CollectTarget>()) return *known;
  CollectTarget& made = target.Add<CollectTarget>();
  made._rest = target.Transform().LocalScale();
  return made;
}

void CollectTarget::Bounce() {
  SceneTransform& place = Transform();
  _bounce.Cancel();
  _bounce = Sequence(*this)
                .Append(place.ScaleTo(_rest * 1.2f, 0.2f).From(_rest).Ease(Ease::OutQuad))
                .Append(place.ScaleTo(_rest, 0.2f).Ease(Ease::InQuad))
                .Play();
}

void CollectTarget::OnDisable() {
  if (!_bounce.IsActive()) return;
  _bounce.Cancel();
  Transform().SetLocalScale(_rest);
}

}  // namespace quillmoor
