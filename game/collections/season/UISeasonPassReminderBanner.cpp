#include "game/collections/season/UISeasonPassReminderBanner.h"

#include "game/collections/SeasonPassManager.h"
#include "game/collections/season/PaidTrackOffer.h"
#include "game/collections/season/SeasonOffer.h"

namespace quillmoor {

COMPONENT(UISeasonPassReminderBanner, engine::Component, _offer)
OPERATIONS(UISeasonPassReminderBanner, Hide)

bool UISeasonPassReminderBanner::CanShow() {
  return SeasonPassManager::IsForSale();
}

bool UISeasonPassReminderBanner::TryShow(SeasonPassReminderTriggerType trigger) {
  Owner().SetActive(CanShow());
  if (!Owner().IsActive()) return false;
  const engine::Action<> onBought{*this, &UISeasonPassReminderBanner::OnBought};
  _offer->onBought.Remove(onBought);
  _offer->onBought.Add(onBought);
  _offer->Offer(trigger);
  return true;
}

void UISeasonPassReminderBanner::OnBought() {
  Hide();
  onPurchaseCompleted();
}

}  // namespace quillmoor
