#include "game/collections/season/UISeasonPassReminderPopup.h"

#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"
#include "game/collections/season/PaidTrackOffer.h"
#include "game/collections/season/SeasonOffer.h"

namespace quillmoor {

COMPONENT(UISeasonPassReminderPopup, Popup, _offer)
OPERATIONS(UISeasonPassReminderPopup, ClosePopup)

void UISeasonPassReminderPopup::Show(bool isInstant) {
  SeasonPassManager::Instance()->tierLastSeen = SeasonPassManager::current()->currentTier();
  _offer->onBought.Add({*this, [this] { ClosePopup(); }});
  _offer->Offer(SeasonPassReminderTriggerType::SeasonPassTier);
  Popup::Show(isInstant);
}

void UISeasonPassReminderPopup::ClosePopup() {
  if (IsHiding()) return;  // a second tap
  const engine::Action<> next = std::exchange(_onClose, nullptr);
  Hide();
  SeasonPassManager::ShowPanel(next ? next : engine::Action<>([] {}));
}

}  // namespace quillmoor
