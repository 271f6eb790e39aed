#include "game/events/LiveOpPopup.h"

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/collections/SeasonPassManager.h"
#include "game/core/TrustedTime.h"
#include "game/events/LiveOpPlayer.h"
#include "game/ui/rewards/RewardPanel.h"
#include "game/ui/rewards/RewardPreview.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LiveOpPopup, Popup, lblTitle, lblTimer, lblTimerSecondary, lblIntroDescription, lblDescription,
          lblOverlay, imgPreview, btnJoin, btnClose, btnInfo, rewardPreviews, _longestShow, _premiumName)
OPERATIONS(LiveOpPopup, Join, Info)

void LiveOpPopup::Start() {
  KeepTimerUpdated().Forget();
}

Task<> LiveOpPopup::KeepTimerUpdated() {
  constexpr TimeSpan kUpToDate = TimeSpan::FromMinutes(10);
  const DateTime opened = TrustedTime::datetimeUTC();
  while (true) {
    co_await Seconds(1);
    if (!liveOp || showsResults) continue;
    liveOp->DrawTimer(*this);
    if (btnJoin && !liveOp->available()) {  // the time to join has run out
      btnJoin->SetActive(false);
      AllowClosing();
    }
    // Opponents have scored meanwhile if the game was in the background.
    const bool isOutdated = liveOp->active() && TrustedTime::datetimeUTC() - opened >= kUpToDate;
    if (staysCurrent && (isOutdated || liveOp->unreadResults())) Reopen();
  }
}

/// Replaces this popup with one that shows the current state or the results, unless the close button is
/// hidden. The new popup takes over `_onClose`.
void LiveOpPopup::Reopen() {
  if (!isVisible() || IsHiding() || (btnClose && !btnClose->IsActive())) return;
  liveOp->InstantiateProgressPopup(std::exchange(_onClose, {}));
  Hide();
}

/// `_onClose` runs only after the progress popup and the question about notifications are closed.
void LiveOpPopup::Join() {
  if (!liveOp) return;
  const Ref<LiveOpPopup> progress = liveOp->Join();
  const Action<> afterwards{
      *liveOp, [event = liveOp, next = std::exchange(_onClose, {})] { AskToNotify(event, next).Forget(); }};
  (progress ? *progress : *this).Setup(afterwards);
  Hide();
}

Task<> LiveOpPopup::AskToNotify(Ref<LiveOp> event, Action<> next) {
  co_await event->AskToNotify();
  next();
}

void LiveOpPopup::Info() {
  if (liveOp) liveOp->InstantiateIntroPopup(false);
}

void LiveOpPopup::HoldOpen() {
  if (btnClose) btnClose->SetActive(false);
  CallLater("close", _longestShow, [this] { AllowClosing(); });
}

void LiveOpPopup::AllowClosing() {
  if (btnClose) btnClose->SetActive(true);
}

void LiveOpPopup::WriteName(Label& label, const LiveOpPlayer& player) const {
  label.SetText(player.name());
  // The player's own name is golden anyway.
  if (!player.primary && player.premium() && SeasonPassManager::available()) label.SetColour(_premiumName);
}

Task<> LiveOpPopup::Celebrate(Reward prize, std::string text, PlacementType placement) {
  const Ref<RewardPanel> panel = RewardPanel::Instance();
  Completion<> dismissed;
  panel->onDismiss.Add({*this, [dismissed]() mutable { dismissed.Complete(); }});
  panel->PreparePopup(liveOp->displayName(), text, prize, placement);
  panel->ShowPopup(true);
  co_await dismissed;
  co_await Seconds(0.5f);
}

}  // namespace quillmoor
