#include "game/ui/MenuPopup.h"

#include "engine/content/Template.h"
#include "game/ui/Popup.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MenuPopup, MenuStep, _popup, _priority)

Task<bool> MenuPopup::Run(Ref<PopupQueue> queue) {
  if (!IsDue()) co_return false;
  queue->Enqueue({*this, &MenuPopup::TakeTurn}, Parameters(), _priority);
  co_return true;
}

void MenuPopup::TakeTurn(const PopupParameters& parameters) {
  if (IsStillDue()) return Show(parameters);
  (*parameters.Find<Action<>>(PopupQueue::PARAM_ON_CLOSE))();
}

void MenuPopup::Show(const PopupParameters& parameters) {
  const Ref<Popup> popup = Template::Load(_popup)->Show().FindBelow<Popup>();
  if (!popup) throw std::runtime_error(Format("There is no popup \"{}\".", _popup));
  popup->TryShow(parameters);
}

}  // namespace quillmoor
