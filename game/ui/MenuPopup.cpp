#include "game/ui/MenuPopup.h"

#include "engine/content/Template.h"
#include "game/ui/Popup.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MenuPopup, MenuWindow, _popup)

void MenuPopup::Show(const PopupParameters& parameters) {
  const Ref<Popup> popup = Template::Load(_popup)->Show().FindBelow<Popup>();
  if (!popup) throw std::runtime_error(Format("There is no popup \"{}\".", _popup));
  popup->TryShow(parameters);
}

}  // namespace quillmoor
