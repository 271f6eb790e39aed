#include "game/modes/treasure/TreasureIslandWidget.h"

#include "game/core/localization/Localization.h"
#include "game/modes/treasure/TreasureIslandManager.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using Manager = TreasureIslandManager;

COMPONENT(TreasureIslandWidget, WidgetControllerUser)
OPERATIONS(TreasureIslandWidget, OnClick)

TreasureIslandWidget::Status TreasureIslandWidget::GetStatus() {
  if (!Manager::IsEventEnabled()) return Status::Disabled;
  if (Manager::IsEventEnding()) return Status::Ended;
  if (Manager::IsEventRunning()) return Status::Running;
  return Manager::IsEventReadyToStart() ? Status::ToStart : Status::Disabled;
}

void TreasureIslandWidget::DrawWidget() {
  using enum Manager::EState;
  if (Manager::state() == EUnavailable || Manager::state() == EResting) return;
  const bool isRunning = Manager::IsEventRunning();
  Widget()->SetNotification(!isRunning);
  Widget()->SetTimer(isRunning, Manager::GetRunningStateRemainingTime());
  Widget()->SetButton(!isRunning, Localization::GetTranslation("Generic.Start"));
}

}  // namespace quillmoor
