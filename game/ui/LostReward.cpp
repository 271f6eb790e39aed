#include "game/ui/LostReward.h"

#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LostReward, Component, notificationID)

void LostReward::ShowCount(int count) {
  const Ref<SceneObject> object = Owner().FindChild("count");
  const Ref<Label> label = object ? object->Find<Label>() : Ref<Label>();
  if (!label) return;
  label->SetText("x" + ToText(count));
  const Colour white{1, 1, 1, 1}, red{1, 0.42f, 0.42f, 1};
  Motion(Property{*label, [white] { return white; }, [label](Colour colour) { label->SetColour(colour); }},
         red, 1.0f)
      .Loops(-1, LoopKind::BackAndForth)
      .Play();
}

}  // namespace quillmoor
