#include "game/shop/lost/TimedEOLfferReminder.h"

#include "engine/ui/Label.h"
#include "game/core/TrustedTime.h"
#include "game/core/localization/Localization.h"
#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/live/OfferTrackingHelper.h"
#include "game/shop/lost/TimedEOLOfferManager.h"
#include "game/shop/store/ShopGoods.h"
#include "game/ui/text/CountdownLabel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TimedEOLfferReminder, Component, _nameText, _timer, _purchaseButton, _goods)

void TimedEOLfferReminder::Awake() {
  _purchaseButton->onClick.Add({*this, &TimedEOLfferReminder::StartPurchase});
  _purchaseButton->onPurchase.Add({*this, &TimedEOLfferReminder::OnPurchaseComplete});
  _timer->onEnd.Add({*this, [this] { _purchaseButton->SetInteractable(false); }});
}

void TimedEOLfferReminder::Setup(const TimedEOLOfferRemoteConfig& offer) {
  Owner().SetActive(true);
  _productId = offer.productId;
  OfferTrackingHelper::TrackTimedEGPOffer(_productId, 1);
  OfferTrackingHelper::TrackTimedEGPOffer(_productId, 2);
  ShowTitle(offer.title);
  const Sale sale = TimedEOLOfferManager::SaleOf(offer);
  _goods->Show(sale.goods);
  _purchaseButton->SetSale(sale);
  _purchaseButton->SetInteractable(true);
  _timer->CountTo(TrustedTime::datetimeUTC() + TimeSpan::FromSeconds(offer.offerLengthSec));
}

void TimedEOLfferReminder::ShowTitle(const std::string& key) {
  constexpr const char* FallbackTitleKey = "Offer.OneTime";
  _nameText->SetText(Localization::GetTranslation(Localization::KeyExist(key) ? key : FallbackTitleKey));
}

void TimedEOLfferReminder::StartPurchase() {
  OfferTrackingHelper::TrackTimedEGPOffer(_productId, 3);
  onPurchaseStart();
}

void TimedEOLfferReminder::OnPurchaseComplete(bool isComplete) {
  if (isComplete) {
    _timer->Stop();
    _goods->Fly();
    OfferTrackingHelper::TrackTimedEGPOffer(_productId, 4);
    Owner().SetActive(false);
  }
  onPurchaseComplete(isComplete);
}

}  // namespace quillmoor
