#include "game/shop/endless/EndlessOffer.h"

#include "game/core/web/ConnectionManager.h"
#include "game/shop/endless/EndlessOffersManager.h"

namespace quillmoor {

COMPONENT(EndlessOffer, MenuWindow)

bool EndlessOffer::IsDue() {
  EndlessOffersManager::UpdateState();
  return EndlessOffersManager::CanShow() && ConnectionManager::isConnected();
}

PopupParameters EndlessOffer::Parameters() {
  return EndlessOffersManager::CreateParameters("impression");
}

void EndlessOffer::Show(const PopupParameters& parameters) {
  EndlessOffersManager::OpenPopup(parameters);
}

}  // namespace quillmoor
