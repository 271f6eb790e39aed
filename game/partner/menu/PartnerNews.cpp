#include "game/partner/menu/PartnerNews.h"

#include "game/menu/MainMenuController.h"
#include "game/menu/tutorials/TutorialHandler.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/screens/PartnerEventUI.h"

namespace quillmoor {

using Event = PartnerEventManager;

COMPONENT(PartnerNews, MenuWindow)

bool PartnerNews::IsDue() {
  const bool isTutorial = TutorialHandler::GetCurrentTutorialKey().find("PE_Step_0") != std::string::npos;
  return Event::IsEventInProgress() && Event::IsMainMenuSyncSuccess() && Event::GetCurrentEventView() &&
         (!Event::isEventAcknowledged() || isTutorial);
}

void PartnerNews::Show(const PopupParameters& parameters) {
  MainMenuController::Instance()->partnerEventUi()->ShowPresentationPopup(parameters);
}

}  // namespace quillmoor
