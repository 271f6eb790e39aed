#include "game/shop/store/ShopBundleView.h"

#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"
#include "engine/ui/PictureView.h"
#include "game/core/localization/Localization.h"
#include "game/shop/store/AdsForSale.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShopBundleView, ShopProduct, _back, nameText, bestOfferText, bundleImage, noAdsGO, bestOffer,
          _usualLook, _highlightedLook)

void ShopBundleView::Init(const Sale& sale, const Look& look) {
  Offer(sale);
  nameText->SetText(Localization::GetTranslation(look.name));
  bundleImage->SetPicture(look.picture);
  _back->SetLook(look.isHighlighted ? _highlightedLook : _usualLook);
  bestOffer->SetActive(!look.banner.empty());
  if (!look.banner.empty()) bestOfferText->SetText(Localization::GetTranslation(look.banner));
  noAdsGO->SetActive(sale.goods.offerNoAds && AdsForSale::CanBeRemoved());
}

}  // namespace quillmoor
