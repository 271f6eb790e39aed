#include "game/ui/controls/Tab.h"

#include "game/ui/panels/Panel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Tab, Component, icon, text, moveUpIconAmount, moveUpTextAmount, scaleIconAmount, scaleTextAmount,
          panel)

void Tab::Initialise() {
  if (std::exchange(_initialized, true)) return;
  // The shared template uses these names.
  if (!icon) icon = Owner().FindChild("icon");
  if (!text) text = Owner().FindChild("text");
  const auto rest = [](const Ref<SceneObject>& object) {
    if (!object) return Part();
    return Part{object, object->Transform().LocalPosition(), object->Transform().LocalScale()};
  };
  _icon = rest(icon);
  _text = rest(text);
}

void Tab::Move(const Part& part, float up, float scale, Ease ease) {
  if (!part.object) return;
  SceneTransform& place = part.object->Transform();
  place.StopMotions();
  place.MoveLocalTo(part.place + Vector3(0, up, 0), 0.2f).Ease(ease).Play();
  place.ScaleTo(part.scale * scale, 0.2f).Ease(ease).Play();
}

void Tab::Select() {
  Initialise();
  Move(_icon, moveUpIconAmount, scaleIconAmount, Ease::InOutBack);
  Move(_text, moveUpTextAmount, scaleTextAmount, Ease::InOutBack);
  if (panel) panel->Show();
  onSelect();
}

void Tab::Unselect() {
  Initialise();
  Move(_icon, 0, 1, Ease::Linear);
  Move(_text, 0, 1, Ease::Linear);
  if (panel) panel->Hide(false);  // the bar vibrates once for the whole change
  onUnselect();
}

}  // namespace quillmoor
