#include "game/events/gemhunt/LOGemHuntPickaxeText.h"

#include "engine/ui/Label.h"
#include "game/events/gemhunt/LOGemHunt.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LOGemHuntPickaxeText, Component)

void LOGemHuntPickaxeText::Update() {
  const int now = LOGemHunt::pickaxes();
  if (now == _shown) return;
  const bool isFirst = std::exchange(_shown, now) < 0;
  Owner().Find<Label>()->SetNumber(now);
  Transform().StopMotions();
  Transform().SetLocalScale(1);
  if (!isFirst) Transform().ScaleTo(1, 0.5f).From(Vector3(1.25f)).Ease(Ease::InBack).Play();
}

}  // namespace quillmoor
