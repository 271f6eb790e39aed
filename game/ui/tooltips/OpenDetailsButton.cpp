#include "game/ui/tooltips/OpenDetailsButton.h"

#include "engine/ui/Button.h"
#include "game/ui/tooltips/TooltipManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OpenDetailsButton, Component, caretTarget, showOnTop)
OPERATIONS(OpenDetailsButton, Click)

Ref<Button> OpenDetailsButton::btn() const {
  return Owner().Find<Button>();
}

void OpenDetailsButton::Click() {
  const Ref<TooltipManager> tooltips = TooltipManager::Instance();
  if (!reward.type || !tooltips) return;
  const Ref<SceneObject> target = caretTarget ? caretTarget : Ref<SceneObject>(Owner());
  tooltips->ShowAsRewards(reward, target, showOnTop ? Tooltip::PointTo::Top : Tooltip::PointTo::Bottom);
}

}  // namespace quillmoor
