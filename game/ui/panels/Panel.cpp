#include "game/ui/panels/Panel.h"

#include "game/core/haptics/Haptics.h"
#include "game/ui/panels/BackGradient.h"
#include "game/ui/panels/MoveInOutUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Panel, Component, hideInstant, destroyOnHide)

namespace {
constexpr const char* kSwitchOff = "switch off";
const bool areOperationsKnown = ComponentClass::RegisterOperations(
    "Panel",
    {{"Show", false, [](Component& panel, const OperationValue&) { static_cast<Panel&>(panel).Show(); }},
     {"Hide", false, [](Component& panel, const OperationValue&) { static_cast<Panel&>(panel).Hide(); }}});
}  // namespace

void Panel::Show() {
  const bool wasLeaving = IsCallWaiting(kSwitchOff);
  CancelCall(kSwitchOff);
  Owner().MoveToFront();
  Owner().SetActive(true);
  if (!wasLeaving) return;
  for (const Ref<SceneObject>& child : Owner().Children()) ShowObject(*child);
  ShowObject(Owner());
}

void Panel::Hide(bool haptics) {
  if (!Owner().IsActiveInHierarchy()) return;
  if (haptics) Haptics::HapticLight();
  if (hideInstant) return SwitchOff();
  float longest = 0;
  for (const Ref<SceneObject>& child : Owner().Children()) longest = std::max(longest, HideObject(*child));
  CallLater(kSwitchOff, longest + 0.01f, [this] { SwitchOff(); });
  HideObject(Owner());
}

void Panel::SwitchOff() {
  Owner().SetActive(false);
  if (destroyOnHide) Destroy(Owner());
}

float Panel::HideObject(SceneObject& object) {
  float seconds = 0;
  if (const Ref<MoveInOutUI> slide = object.Find<MoveInOutUI>()) {
    slide->Hide();
    seconds = std::max(0.0f, slide->moveOutDuration);
  }
  if (const Ref<BackGradient> gradient = object.Find<BackGradient>()) {
    seconds = std::max(seconds, gradient->hideDuration);
    gradient->Hide();
  }
  return seconds;
}

void Panel::ShowObject(SceneObject& object) {
  if (!object.IsActive()) return;
  if (const Ref<MoveInOutUI> slide = object.Find<MoveInOutUI>()) slide->Show();
  if (const Ref<BackGradient> gradient = object.Find<BackGradient>()) gradient->Show();
}

}  // namespace quillmoor
