#include "game/flow/MainMenuState.h"

#include "game/collections/CollectionsManager.h"
#include "game/collections/SeasonPassManager.h"
#include "game/data/PlayerProfile.h"
#include "game/flow/AnalyticsUtils.h"
#include "game/flow/CPMManager.h"
#include "game/flow/DeeplinkManager.h"
#include "game/flow/GameFlowManager.h"
#include "game/flow/Guarded.h"
#include "game/menu/BlockUI.h"
#include "game/menu/MainMenuController.h"
#include "game/shop/BannerController.h"
#include "game/shop/PiggyManager.h"

namespace quillmoor {

using namespace engine;
using Menu = MainMenuController;

namespace {

struct Step {
  const char* name;
  void (Menu::*run)();
};

/// A step that fails costs only itself.
void RunAll(const Ref<Menu>& menu, std::initializer_list<Step> steps) {
  for (const Step& step : steps) Guarded::Run(step.name, [&] { ((*menu).*step.run)(); });
}

void WakeFeatures() {
  Guarded::Run("Hiding the banner", &BannerController::Hide);
  Guarded::Run("Starting the ads' values", &CPMManager::Initialize);
  Guarded::Run("Starting the piggy bank", &PiggyManager::Initialize);
  Guarded::Run("Updating the season pass", &SeasonPassManager::UpdateSeasonPass);
  Guarded::Run("Starting the collections", &CollectionsManager::Initialize);
}

void QueueAfterStart(const Ref<Menu>& menu) {
  RunAll(menu, {{"Queueing announcements", &Menu::QueueAnnouncements},
                {"Queueing offers", &Menu::QueueInitialOffers}});
  if (DeeplinkManager::CanDeeplink()) Guarded::Run("Following a link", &DeeplinkManager::MainMenuDeeplink);
  RunAll(menu, {{"Queueing collections", &Menu::QueueCollections}});
}

}  // namespace

void MainMenuState::OnStateEnter() {
  if (!Scenes::Find(GameFlowManager::MAIN_MENU_SCENE)) return;  // a tool has opened a level alone
  OnStateEnterAsync(Menu::Instance()).Forget();
}

Task<> MainMenuState::OnStateEnterAsync(Ref<MainMenuController> menu) {
  menu->initialQueueFinished = false;
  BlockUI::Block(BlockUI::BlockType::Transparent);
  const Finally unblocked(&BlockUI::Unblock);
  co_await CancelledBy(menu->Life());
  AnalyticsUtils::TrackPerformanceLocation(AnalyticsUtils::EPerformanceLocation::MAIN_MENU);
  co_await Until([] { return PlayerProfile::Instance().isInit; });
  WakeFeatures();
  Task<> partnerEvent = Guarded::Await("Asking for the partner event", menu->CheckPartnerEvent());
  RunAll(menu, {{"Checking notifications", &Menu::CheckNotifications},
                {"Checking events", &Menu::CheckLiveOps},
                {"Checking the treasure island", &Menu::CheckTreasureIsland}});
  if (GameFlowManager::Instance()->ComesFromSetupScene()) {
    std::move(partnerEvent).Forget();
    QueueAfterStart(menu);
  } else {
    co_await CollectAfterLevel(menu, std::move(partnerEvent));
  }
  BlockUI::Unblock();
  menu->initialQueueFinished = true;
  menu->StartQueue();
}

Task<> MainMenuState::CollectAfterLevel(Ref<MainMenuController> menu, Task<> partnerEvent) {
  co_await CancelledBy(menu->Life());
  co_await Seconds(0.5f);
  co_await Guarded::Await("Showing the magic wand", menu->CheckMagicWand());
  co_await Guarded::Await("Paying what barrels held", menu->CheckBarrelRewards());
  co_await Guarded::Await("Collecting rewards", menu->CollectRewards());
  co_await Guarded::Await("Showing the cards' progress", menu->UpdateCollectionsLevelProgress());
  co_await std::move(partnerEvent);
  RunAll(menu, {{"Queueing announcements", &Menu::QueueAnnouncements},
                {"Queueing results of events", &Menu::QueueFinishedEvents},
                {"Queueing the season pass", &Menu::QueueSeasonPass},
                {"Queueing new events", &Menu::QueueStartedEvents},
                {"Queueing collections", &Menu::QueueCollections},
                {"Queueing reminders", &Menu::QueueReminders},
                {"Queueing offers", &Menu::QueueOffers},
                {"Queueing tutorials", &Menu::QueueTutorials}});
}

}  // namespace quillmoor
