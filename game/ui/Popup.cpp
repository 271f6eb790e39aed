#include "game/ui/Popup.h"

namespace quillmoor {

COMPONENT(Popup, View)

void Popup::TryShow(const PopupParameters& parameters) {
  GetParam(_onClose, parameters, PARAM_ON_CLOSE);
  Show(false);
}

}  // namespace quillmoor
