#include "game/partner/screens/PartnerEventEndPopup.h"

#include "engine/content/Template.h"
#include "game/core/Guarded.h"
#include "game/data/LivesController.h"
#include "game/data/PlayerProfile.h"
#include "game/data/rewards/RewardType.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/screens/PartnerEventFinalPrizePopup.h"
#include "game/ui/Popup.h"
#include "game/ui/collect/CollectUI.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEventEndPopup, Component, _unfinishedEventPopup, _completedEventPopup)

void PartnerEventEndPopup::Setup(const Reward& unclaimedRewards, bool isEventCompleted, Action<> onFlowOver) {
  _onEndFlowOver = std::move(onFlowOver);
  _isEventCompleted = isEventCompleted;
  _currentRewards.clear();
  _accessoryReward.reset();
  for (const Reward& reward : unclaimedRewards.AsList()) {
    if (reward.empty()) continue;
    if (reward.type->resource == RewardType::Resource::Accessory) {
      _accessoryReward = reward;
    } else {
      _currentRewards.push_back(reward);
    }
  }
  _coins = std::make_unique<PendingCoins>(_currentRewards);
}

void PartnerEventEndPopup::EnqueueEndPopup(const PopupParameters& parameters) {
  if (const auto* next = parameters.Find<Action<>>(View::PARAM_ON_CLOSE)) _onClose = *next;
  ShowEndPopup();
}

void PartnerEventEndPopup::ShowEndPopup() {
  if (!_isShowing) Present().Forget();
}

Task<> PartnerEventEndPopup::Present() {
  {
    const ScopedFlag showing(_isShowing);
    co_await Guarded::Await("Showing the end of the partner event",
                            _isEventCompleted ? ShowPrizes() : ShowUnfinished());
  }
  std::exchange(_onEndFlowOver, nullptr)();
  std::exchange(_onClose, nullptr)();
}

Task<> PartnerEventEndPopup::ShowPrizes() {
  co_await ShowGrandPrize();
  if (_accessoryReward) co_await ShowHat();
}

Task<> PartnerEventEndPopup::ShowGrandPrize() {
  Completion<> taken;
  const Ref<PartnerEventFinalPrizePopup> popup =
      Template::Load(_completedEventPopup)->Show(Owner()).FindBelow<PartnerEventFinalPrizePopup>();
  const auto look = PartnerEventManager::GetCurrentEventView();
  _coins.reset();  // the popup leaves them out of the counters from now on
  popup->Setup(look ? look->completedPopupIllustration : "", _currentRewards,
               {*this, [taken]() mutable { taken.Complete(); }});
  popup->Show(false);
  co_await taken;
  constexpr float kUntilLanded = 1.5f;
  CallLater("lives", kUntilLanded,
            [] { PlayerProfile::Instance().livesController().TriggerLivesChangedEvent(); });
}

Task<> PartnerEventEndPopup::ShowHat() {
  co_await WaitForFlyingRewards();
  Completion<> taken;
  RewardPanel& panel = *RewardPanel::Instance();
  panel.onDismiss.Add({*this, [taken]() mutable { taken.Complete(); }});
  panel.CollectHat(*_accessoryReward);
  co_await taken;
}

Task<> PartnerEventEndPopup::ShowUnfinished() {
  Completion<> read;
  const Ref<Popup> popup = Template::Load(_unfinishedEventPopup)->Show(Owner()).FindBelow<Popup>();
  popup->Setup({*this, [read]() mutable { read.Complete(); }});
  popup->Show(false);
  co_await read;
  _coins.reset();
  if (_currentRewards.empty()) co_return;
  co_await RewardPanel::Instance()->CoCollectUnclaimed(_currentRewards, "CoOpEvent.Title",
                                                       "Generic.UnclaimedFinish");
}

}  // namespace quillmoor
