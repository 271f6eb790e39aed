#include "game/shop/ErrorPopup.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ErrorPopup, View, _showDelay)

void ErrorPopup::Show(bool isInstant) {
  if (isInstant) return View::Show(true);
  ShowLater().Forget();
}

Task<> ErrorPopup::ShowLater() {
  co_await CancelledBy(_waiting.Restart());
  co_await Seconds(_showDelay);
  View::Show(false);
}

void ErrorPopup::Hide() {
  _waiting.Cancel();
  View::Hide();
}

}  // namespace quillmoor
