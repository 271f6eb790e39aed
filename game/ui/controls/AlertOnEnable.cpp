#include "game/ui/controls/AlertOnEnable.h"

#include "game/ui/controls/Alerts.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AlertOnEnable, Component, alertsToClear, alertsToSet)

void AlertOnEnable::OnEnable() {
  for (const std::string& alert : alertsToClear) Alerts::Clear(alert);
  for (const std::string& alert : alertsToSet) Alerts::Set(alert);
}

}  // namespace quillmoor
