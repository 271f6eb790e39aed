#include "game/ui/MenuWindow.h"

#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MenuWindow, MenuStep, _priority)

Task<bool> MenuWindow::Run(Ref<PopupQueue> queue) {
  if (!IsDue()) co_return false;
  queue->Enqueue({*this, &MenuWindow::ShowIfStillDue}, Parameters(), _priority);
  co_return true;
}

void MenuWindow::ShowIfStillDue(const PopupParameters& parameters) {
  if (IsStillDue()) return Show(parameters);
  (*parameters.Find<Action<>>(PopupQueue::PARAM_ON_CLOSE))();
}

}  // namespace quillmoor
