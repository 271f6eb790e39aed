#include "game/shop/endless/EndlessOfferBadge.h"

#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/shop/EndlessOffersManager.h"
#include "game/shop/endless/EndlessOfferController.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EndlessOfferBadge, WidgetControllerUser, _placeholder)
OPERATIONS(EndlessOfferBadge, OpenEndlessOffer)

void EndlessOfferBadge::Start() {
  Widget()->SetButton(false);
  EndlessOffersManager::onStateChanged.Add({*this, &EndlessOfferBadge::CheckStatus});
  // What the publisher says may come after the menu.
  RemoteConfigsLoader::OnRemoteConfigsInitialized.Add({*this, [] { EndlessOffersManager::UpdateState(); }});
  EndlessOffersManager::UpdateState();
  CheckStatus();
}

void EndlessOfferBadge::CheckStatus() {
  _counting.Cancel();
  const bool hasOffer = EndlessOffersManager::HasOffer();
  Owner().SetActive(hasOffer);
  if (hasOffer) InitializeBadge();
}

void EndlessOfferBadge::InitializeBadge() {
  if (_theme) Destroy(_theme);
  _theme =
      EndlessOffersManager::CreateCurrentThemeObject(_placeholder, "RegularEndlessOfferWidget", "Widget");
  Widget()->SetNotification(false);
  Widget()->SetSaleStatus();
  CountDown().Forget();
}

Task<> EndlessOfferBadge::CountDown() {
  co_await CancelledBy(_counting.Restart());
  while (EndlessOffersManager::HasOffer()) {
    Widget()->SetNotification(PlayerProfile::Instance().endlessOfferController->IsCurrentTierFree());
    const std::string left = EndlessOffersManager::GetTimeRemainingString();
    Widget()->SetTimer(!left.empty(), left);
    co_await RealSeconds(1);
  }
  Owner().SetActive(false);
}

void EndlessOfferBadge::OpenEndlessOffer() {
  EndlessOffersManager::OpenPopup("badge");
}

ILimitableWidgets::Status EndlessOfferBadge::GetStatus() {
  return EndlessOffersManager::HasOffer() ? Status::Running : Status::Disabled;
}

}  // namespace quillmoor
