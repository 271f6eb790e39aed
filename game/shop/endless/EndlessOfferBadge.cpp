#include "game/shop/endless/EndlessOfferBadge.h"

#include "game/data/PlayerProfile.h"
#include "game/shop/endless/EndlessOfferController.h"
#include "game/shop/endless/EndlessOffersManager.h"
#include "game/ui/text/CountdownLabel.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EndlessOfferBadge, WidgetControllerUser, _placeholder)
OPERATIONS(EndlessOfferBadge, OpenEndlessOffer)

void EndlessOfferBadge::Start() {
  Widget()->SetButton(false);
  Widget()->Countdown().onTick.Add({*this, &EndlessOfferBadge::ShowWhetherFree});
  Widget()->Countdown().onEnd.Add({*this, &EndlessOfferBadge::CheckStatus});
  EndlessOffersManager::onStateChanged.Add({*this, &EndlessOfferBadge::CheckStatus});
  EndlessOffersManager::UpdateState();
  CheckStatus();
}

void EndlessOfferBadge::CheckStatus() {
  const bool hasOffer = EndlessOffersManager::HasOffer();
  Owner().SetActive(hasOffer);
  hasOffer ? InitializeBadge() : Widget()->Countdown().Stop();
}

void EndlessOfferBadge::InitializeBadge() {
  if (_theme) Destroy(_theme);
  _theme =
      EndlessOffersManager::CreateCurrentThemeObject(_placeholder, "RegularEndlessOfferWidget", "Widget");
  Widget()->SetSaleStatus();
  Widget()->CountDown(&EndlessOffersManager::GetTimeRemaining);
}

void EndlessOfferBadge::ShowWhetherFree() {
  Widget()->SetNotification(PlayerProfile::Instance().endlessOfferController->IsCurrentTierFree());
}

void EndlessOfferBadge::OpenEndlessOffer() {
  EndlessOffersManager::OpenPopup("badge");
}

ILimitableWidgets::Status EndlessOfferBadge::GetStatus() {
  return EndlessOffersManager::HasOffer() ? Status::Running : Status::Disabled;
}

}  // namespace quillmoor
