#include <span>

#include "game/collections/CollectionsManager.h"
#include "game/collections/SeasonPassManager.h"
#include "game/core/AssetAddressUtils.h"
#include "game/core/TrustedTime.h"
#include "game/core/localization/Localization.h"
#include "game/core/web/ConnectionManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/rewards/RewardPanel.h"
#include "game/events/LiveOpManager.h"
#include "game/leagues/LeaguesManager.h"
#include "game/menu/MainMenuController.h"
#include "game/menu/OfferCadence.h"
#include "game/meta/MagicWandController.h"
#include "game/meta/MagicWandUpdatePopup.h"
#include "game/modes/AllStarArenaManager.h"
#include "game/modes/TreasureIslandManager.h"
#include "game/partner/PartnerEventManager.h"
#include "game/play/ExtraSpaceRevertPopup.h"
#include "game/play/UnlimitedBoosterFTUEPopup.h"
#include "game/shop/BoosterSalePopup.h"
#include "game/shop/EndlessOffersManager.h"
#include "game/shop/NoAdsAfterFsController.h"
#include "game/shop/NoAdsOfferManager.h"
#include "game/shop/PiggyManager.h"
#include "game/shop/RVMeterManager.h"
#include "game/shop/StarterPackPopup.h"
#include "game/shop/SuperRVManager.h"
#include "game/ui/GenericPopup.h"
#include "game/ui/PopupQueue.h"

// Which popups the menu opens by itself, and when.
namespace quillmoor {

using namespace engine;

namespace {

constexpr int kPriority = 10;
constexpr int kFirst = 5;

/// A popup that belongs to the menu when something holds.
struct Candidate {
  bool (*isDue)();
  void (*show)(const PopupParameters&);
};

void QueueAll(PopupQueue& queue, std::initializer_list<Candidate> candidates) {
  for (const Candidate& candidate : candidates) {
    if (candidate.isDue()) queue.Enqueue(candidate.show, {}, kPriority);
  }
}
bool QueueFirst(PopupQueue& queue, std::initializer_list<Candidate> candidates) {
  for (const Candidate& candidate : candidates) {
    if (!candidate.isDue()) continue;
    queue.Enqueue(candidate.show, {}, kPriority);
    return true;
  }
  return false;
}

}  // namespace

void MainMenuController::StartQueue() {
  _popupQueue->ProcessWhenIdle();
}

void MainMenuController::QueuePopup(Popup& popup, const PopupParameters& parameters, int priority) {
  _popupQueue->Enqueue({popup, &Popup::TryShow}, parameters, priority);
  if (initialQueueFinished) _popupQueue->ProcessWhenIdle();
}

void MainMenuController::QueuePopup(const std::string& popupId, int priority) {
  if (!AssetAddressUtils::IDExists(popupId)) {
    Log::Warning(popupId + " IS NOT IN ADDRESSABLES!!!!");
    return;
  }
  const Ref<Popup> popup = AssetAddressUtils::InstantiateSync<Popup>(popupId, _canvasPopup);
  if (popup) QueuePopup(*popup, popup->CreateParameters(), priority);
}

void MainMenuController::QueueAnnouncements() {
  QueueUnlimitedBooster();
  QueueLeagueExpired();
  if (ExtraSpaceRevertPopup::CanShow()) QueuePopup("boosters/ExtraSpaceRevertPopup", kPriority);
  if (PlayerProfile::Instance().gifts) QueuePopup("ServerGiftPopup", kPriority);
  QueueRetries();
  if (MagicWandController::hasOnboarded() && MagicWandUpdatePopup::CanShow()) {
    QueuePopup("MagicWandUpdatePopup", kPriority);
  }
}

void MainMenuController::QueueUnlimitedBooster() {
  if (UnlimitedBoosterFTUEPopup::CanShow()) QueuePopup("boosters/UnlimitedBoosterFTUEPopup", kFirst);
}

void MainMenuController::QueueLeagueExpired() {
  if (!LeaguesManager::unlocked()) return;
  const TimeSpan absence = TrustedTime::datetimeLocal() - LeaguesManager::leagueEndTime();
  if (absence < TimeSpan()) return;
  constexpr double kWeek = 7;
  if (absence.TotalDays() <= kWeek) return _popupQueue->Enqueue(&LeaguesManager::ShowResult, {}, kPriority);
  LeaguesManager::StartNewLeagueAfterLongAbsence(absence);
  LeaguesManager::DeleteSavedReward();
}

/// Retries are over: what the player has bought of them becomes coins.
void MainMenuController::QueueRetries() {
  PlayerProfile& profile = PlayerProfile::Instance();
  const CurrencyData& currency = profile.currencyData();
  const RetryRemoteConfig& config = RemoteConfigsLoader::retryRemoteConfig;
  if (currency.retries <= 0 || !config.retryFeatureReverted) return;
  const int unspentGift = std::max(0, config.initialRetries - currency.spentRetries);
  const int coins = config.retryFeatureRevertConversionRate * (currency.retries - unspentGift);
  if (coins <= 0) return profile.ResetRetries();

  const Ref<GenericPopup> popup =
      AssetAddressUtils::InstantiateSync<GenericPopup>("ui/generic-popup", _canvasPopup);
  if (!popup) return;
  const Action<> claim{
      *this, [coins] {
        PlayerProfile& player = PlayerProfile::Instance();
        if (player.currencyData().retries <= 0) return;  // a second tap
        player.ResetRetries();
        const auto reward = RewardPanel::CreateRewardByResource(RewardType::Resource::Coin, coins, 2);
        if (reward) {
          RewardPanel::Instance()->ApplyRewardWithAnalytics(*reward, PlacementType::SupportGift, "", 1, true);
        }
      }};
  PopupParameters parameters;
  parameters.Set(View::PARAM_HEADER, Localization::GetTranslation("Gifting.Title"))
      .Set(View::PARAM_MESSAGE, Format(Localization::GetTranslation("Retry.RevertMessage"), coins))
      .Set(View::PARAM_ACTION, claim);
  const auto show = static_cast<void (GenericPopup::*)(const PopupParameters&)>(&GenericPopup::Show);
  _popupQueue->Enqueue({*popup, show}, std::move(parameters), kPriority);
}

void MainMenuController::QueueFinishedEvents() {
  using Arena = AllStarArenaManager;
  using Partner = PartnerEventManager;
  QueueAll(*_popupQueue,
           {{[] {
               return Arena::IsEventEnabled() && !Arena::IsEventReadyToUnlock() &&
                      !Arena::IsGrindTimeOver() && (Arena::IsEventEnding() || Arena::IsEventFinished());
             },
             &Arena::ShowEndPopup},
            {[] {
               return Partner::IsEventActive() && (Partner::IsEventFinished() || Partner::IsEventSuspended());
             },
             &Partner::ShowEndPopup}});
  int room = 3;
  for (const auto& event : LiveOpManager::liveOps()) {
    if (!event->enabled || !event->IsBadgeVisible() || !event->IsFinished() || room-- <= 0) continue;
    _popupQueue->Enqueue({*this, [event](const PopupParameters& p) { event->InstantiateProgressPopup(p); }},
                         {}, kPriority);
  }
}

void MainMenuController::QueueStartedEvents() {
  using Arena = AllStarArenaManager;
  using Partner = PartnerEventManager;
  using Island = TreasureIslandManager;
  QueueAll(*_popupQueue, {{[] { return Arena::IsEventEnabled() && Arena::IsGrindingIntroShown(); },
                           &Arena::ShowGrindingIntroPopup},
                          {[] { return Arena::IsEventEnabled() && Arena::IsEventReadyToUnlock(); },
                           &Arena::ShowRunningIntroPopup},
                          {[] {
                             return Partner::IsEventInProgress() &&
                                    !PlayerProfile::Instance().partnerEventData().isEventAcknowledged;
                           },
                           &Partner::ShowPresentationPopup},
                          {[] {
                             return Island::IsEventEnabled() && Island::IsEventReadyToStart() &&
                                    !Island::IsIntroPopupShown();
                           },
                           &Island::ShowIntroPopup}});
  int room = 2;
  for (const auto& event : LiveOpManager::liveOps()) {
    const bool isKnown = event->onboarded || event->joinedCurrentInstance || event->unreadResults;
    const bool isNew = event->enabled && event->forcePopupOnFirstSeen && event->IsBadgeVisible() && !isKnown;
    if (!isNew || room-- <= 0) continue;
    _popupQueue->Enqueue({*this, [event](const PopupParameters& p) { event->InstantiateIntroPopup(p); }}, {},
                         kPriority);
  }
}

void MainMenuController::QueueSeasonPass() {
  using Season = SeasonPassManager;
  QueueAll(*_popupQueue,
           {{&Season::HasJustFinished, &Season::ShowJustFinishedPopup},
            {[] { return Season::unclaimedBonusBankCoins() >= 1; }, &Season::CollectUnclaimedBonusBankCoins},
            {&Season::HasUnclaimedRewards, &Season::GiveUnclaimedRewards},
            {[] { return !Season::HasJustFinished() && Season::CanShowBlockStarted(); },
             &Season::TryShowBlockStartedPopup}});
}

void MainMenuController::QueueCollections() {
  using Cards = CollectionsManager;
  if (!Cards::IsEnabled()) return;
  QueueAll(*_popupQueue,
           {{&Cards::HasUnclaimedCompletedSet, &Cards::ShowSetCompletionScreen},
            {&Cards::HasUnclaimedCollectionCompletedReward, &Cards::ShowCollectionCompletionScreen},
            {&Cards::HasEndPopupToShow, &Cards::ShowEndPopup},
            {&Cards::HasStartPopupToShow, &Cards::ShowStartPopup}});
}

void MainMenuController::QueueReminders() {
  if (QueueFirst(*_popupQueue,
                 {{&PartnerEventManager::IsShowReminder, &PartnerEventManager::ShowReminderPopup},
                  {&SeasonPassManager::CanShowReminder, &SeasonPassManager::ShowSeasonPassReminderPopup}})) {
    return;
  }
  if (SuperRVManager::IsRvAvailable()) return QueuePopup("SuperRVPopup", kPriority);
  QueueFirst(*_popupQueue, {{&PiggyManager::CanShowPiggy, &PiggyManager::ShowPiggyPanel},
                            {&RVMeterManager::CanShowRvMeter, &RVMeterManager::OpenPopup}});
}

void MainMenuController::QueueOffers() {
  EndlessOffersManager::UpdateState();
  QueueFirst(*_popupQueue,
             {{[] { return EndlessOffersManager::CanShow() && ConnectionManager::isConnected(); },
               &EndlessOffersManager::OpenPopup},
              {[] { return StarterPackPopup::IsEnabled() && OfferCadence::CanShowStarterPack(); },
               [](const PopupParameters& parameters) {
                 OfferCadence::ShowStarterPack();
                 StarterPackPopup::Show(parameters);
               }},
              {[] {
                 return NoAdsAfterFsController::ShouldShowNoAdsAfterFs() ||
                        NoAdsAfterFsController::ShouldShowNoAdsBeforeFs();
               },
               &NoAdsAfterFsController::Show},
              {[] {
                 if (!NoAdsOfferManager::IsEnabled()) return false;
                 NoAdsOfferManager::TrackOfferFunnel(1);
                 return NoAdsOfferManager::IsShowPopupOnMainMenuOpening();
               },
               &NoAdsOfferManager::Show},
              {[] { return BoosterSalePopup::IsEnabled() && OfferCadence::AllowBoosterPopupToShow(); },
               &BoosterSalePopup::Show}});
}

void MainMenuController::QueueInitialOffers() {
  QueueAll(*_popupQueue, {{&NoAdsAfterFsController::ShouldShowNoAdsBeforeFs, &NoAdsAfterFsController::Show}});
}

void MainMenuController::QueueTutorials() {
  QueueAll(*_popupQueue, {{&LeaguesManager::CanOpenTutorial, &LeaguesManager::ShowTutorial}});
}

}  // namespace quillmoor
