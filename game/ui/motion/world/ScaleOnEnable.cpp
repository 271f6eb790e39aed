#include "game/ui/motion/world/ScaleOnEnable.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ScaleOnEnable, Component, startScale, targetScale, duration, delay, ease)

void ScaleOnEnable::OnEnable() {
  _motion.Cancel();
  Transform().SetLocalScale(startScale);
  if (delay <= 0) return ScaleIn();
  CallLater("ScaleIn", delay, [this] { ScaleIn(); });
}

void ScaleOnEnable::ScaleIn() {
  _motion = Transform().ScaleTo(targetScale, duration).From(startScale).Ease(ease).Play();
}

}  // namespace quillmoor
