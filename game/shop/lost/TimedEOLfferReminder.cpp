#include "game/shop/lost/TimedEOLfferReminder.h"

#include "engine/ui/Label.h"
#include "game/core/TrustedTime.h"
#include "game/core/localization/Localization.h"
#include "game/core/text/StringUtils.h"
#include "game/shop/TimedEOLOfferManager.h"
#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/lost/LostOfferReports.h"
#include "game/shop/store/ShopGoods.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TimedEOLfferReminder, Component, _nameText, _timerTxt, _timerOngoingParent, _timerFinishedParent,
          _purchaseButton, _goods)

void TimedEOLfferReminder::Awake() {
  _purchaseButton->onClick.Add({*this, &TimedEOLfferReminder::StartPurchase});
  _purchaseButton->onPurchase.Add({*this, &TimedEOLfferReminder::OnPurchaseComplete});
}

void TimedEOLfferReminder::Setup(const TimedEOLOfferRemoteConfig& offer) {
  Owner().SetActive(true);
  _productId = offer.productId;
  LostOfferReports::TrackTimedEGPOffer(_productId, 1);
  LostOfferReports::TrackTimedEGPOffer(_productId, 2);
  ShowTitle(offer.title);
  const Sale sale = TimedEOLOfferManager::SaleOf(offer);
  _goods->Show(sale.goods);
  _purchaseButton->SetSale(sale);
  CountDown(TrustedTime::datetimeUTC() + TimeSpan::FromSeconds(offer.offerLengthSec)).Forget();
}

void TimedEOLfferReminder::ShowTitle(const std::string& key) {
  constexpr const char* FallbackTitleKey = "Offer.OneTime";
  _nameText->SetText(Localization::GetTranslation(Localization::KeyExist(key) ? key : FallbackTitleKey));
}

void TimedEOLfferReminder::ShowTime(bool isOngoing) {
  _timerOngoingParent->SetActive(isOngoing);
  _timerFinishedParent->SetActive(!isOngoing);
  _purchaseButton->SetInteractable(isOngoing);
}

Task<> TimedEOLfferReminder::CountDown(DateTime end) {
  co_await CancelledBy(_counting.Restart());
  ShowTime(true);
  while (TrustedTime::datetimeUTC() < end) {
    _timerTxt->SetText(StringUtils::FormatTimeSpan(end - TrustedTime::datetimeUTC(),
                                                   StringUtils::TimeFormat::TwoLargestDenominations));
    co_await NextFrame();
  }
  ShowTime(false);
}

void TimedEOLfferReminder::StartPurchase() {
  LostOfferReports::TrackTimedEGPOffer(_productId, 3);
  onPurchaseStart();
}

void TimedEOLfferReminder::OnPurchaseComplete(bool isComplete) {
  if (isComplete) {
    _counting.Cancel();
    _goods->Fly();
    LostOfferReports::TrackTimedEGPOffer(_productId, 4);
    Owner().SetActive(false);
  }
  onPurchaseComplete(isComplete);
}

}  // namespace quillmoor
