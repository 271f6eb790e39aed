#include "game/ui/controls/AlertIndicator.h"

#include "game/ui/controls/Alerts.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AlertIndicator, Component, alert, target)

void AlertIndicator::Show() {
  if (target) target->SetActive(Alerts::Check(alert));
}

}  // namespace quillmoor
