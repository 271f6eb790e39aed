#include "game/partner/menu/PartnerReminder.h"

#include "game/menu/MainMenuController.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/screens/PartnerEventUI.h"

namespace quillmoor {

COMPONENT(PartnerReminder, MenuWindow)

bool PartnerReminder::IsDue() {
  return PartnerEventManager::IsShowReminder();
}

void PartnerReminder::Show(const PopupParameters& parameters) {
  MainMenuController::Instance()->partnerEventUi()->ShowReminderPopup(parameters);
}

}  // namespace quillmoor
