#include "game/shop/piggy/Piggy.h"

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "game/core/haptics/Haptics.h"
#include "game/core/localization/Localization.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/records/PiggyData.h"
#include "game/shop/ShopManager.h"
#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/piggy/PiggyBreakPanel.h"
#include "game/shop/piggy/PiggyFigure.h"
#include "game/shop/piggy/PiggyManager.h"
#include "game/ui/controls/UIProgressBarSliced.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Piggy, Popup, _piggy, _coinsText, _coinsCapacityText, _winsText, _progressBar, _purchaseButton,
          _fullParts, _notFullParts, _piggyUpgradePanel, _nextCapacityText, _piggyUpgrade)

PopupParameters Piggy::CreateParametersForReminder(PiggyTriggerLocation location) {
  return PopupParameters().Set(PARAM_LOCATION, location);
}

void Piggy::Open() {
  if (FindFirst<Piggy>() || FindFirst<PiggyBreakPanel>()) return;  // a second tap
  Template::Load("shop/piggy/piggy")
      ->Show()
      .FindBelow<Piggy>()
      ->ShowPiggyPanel(PiggyTriggerLocation::PiggyBadge);
}

void Piggy::Awake() {
  Popup::Awake();
  _purchaseButton->onClick.Add({*this, &Piggy::ClaimPiggy});
  ShopManager::onPurchaseEnd.Add({*this, &Piggy::OnPurchaseEnd});
  // The player may have filled or bought the piggy bank on another device.
  BaseDataStorage::OnSynced(PiggyData::kTypeName).Add({*this, &Piggy::Draw});
}

void Piggy::TryShow(const PopupParameters& parameters) {
  GetParam(_onClose, parameters, PARAM_ON_CLOSE);
  const auto* location = parameters.Find<PiggyTriggerLocation>(PARAM_LOCATION);
  ShowPiggyPanel(location ? *location : PiggyTriggerLocation::FullPiggy);
  PiggyOffer::OnReminded();
}

void Piggy::ShowPiggyPanel(PiggyTriggerLocation trigger) {
  services::Tidewell::OpenStore();  // for the price
  Show(false);
  Haptics::HapticLight();
  PiggyOffer::OnShown(trigger);
  Draw();
}

void Piggy::Draw() {
  const int content = PiggyManager::content(), capacity = PiggyManager::capacity();
  const bool isSeries = PiggyManager::IsSeries(), isFull = PiggyManager::IsFull();
  _piggy->SetPlace(PiggyManager::currentProgressionVisualIndex());
  _piggy->Play(isFull ? "clips/piggy/idleFull_UI" : "clips/piggy/idle_UI");
  _coinsText->SetNumber(content);
  _coinsCapacityText->SetText(Format("/{}", capacity));
  _coinsCapacityText->Owner().SetActive(!isSeries);
  _progressBar->Owner().SetActive(isSeries);
  _progressBar->SetProgress(content, capacity);
  _winsText->SetText(Format(Localization::GetTranslation("Piggy.Filling"), PiggyManager::amountPerWin()));
  for (const auto& part : _fullParts) part->SetActive(isFull);
  for (const auto& part : _notFullParts) part->SetActive(!isFull);
  Sale sale = PiggyManager::SaleNow();
  sale.placement = PiggyOffer::Trigger() == PiggyTriggerLocation::FullPiggy ? IAPPlacementType::Popup
                                                                            : IAPPlacementType::Badge;
  _purchaseButton->SetSale(std::move(sale));
  _purchaseButton->SetInteractable(isFull);
  DrawNext();
}

void Piggy::DrawNext() {
  const bool isLast = PiggyManager::isLastProgressionIndex();
  _piggyUpgradePanel->SetActive(!isLast);
  if (isLast) return;
  _piggyUpgrade->SetPlace(PiggyManager::nextProgressionVisualIndex());
  _nextCapacityText->SetNumber(PiggyManager::NextCapacity());
}

void Piggy::ClaimPiggy() {
  PiggyOffer::SendFunnelData(PiggyOffer::PiggyAnalyticsOfferStep::OfferPurchaseStart);
}

/// After a purchase, opens the screen on which the player smashes the piggy bank. It takes over `_onClose`,
/// so that the menu's next popup waits until the coins have been taken.
void Piggy::OnPurchaseEnd(const Sale& sale, bool isPaid) {
  if (sale.seller != Seller::Piggy) return;
  if (isPaid) PiggyBreakPanel::Open(sale, std::exchange(_onClose, nullptr));
  Hide();
}

}  // namespace quillmoor
