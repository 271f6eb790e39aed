#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"
#include "game/debug/pictures/ScreenshotTool.h"
#include "game/events/LiveOpManager.h"
#include "game/events/LiveOpPopup.h"
#include "game/liveoffers/ZephroLive.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/wheel/RewardsBarUI.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/shop/live/QuillmoorZephroLiveBridge.h"
#include "game/ui/BlockUI.h"
#include "game/ui/Popup.h"
#include "services/publisher/LocalStore.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using zephro::ZephroLive;

namespace {

void StartOffers(ScreenshotTool& tool) {
  const auto store = MakeTracked<services::LocalStore>(SavedFiles::Folder());
  services::Tidewell::TheStore() = store;
  store->Open();
  ZephroLive::Initialize(MakeTracked<QuillmoorZephroLiveBridge>()).Forget();
  for (int i = 0; i < 100 && !ZephroLive::IsInitialized(); ++i) tool.Wait(0.1f);
}

void JoinAllEvents() {
  LiveOpManager::Load();
  for (const Ref<LiveOp>& event : LiveOpManager::liveOps()) {
    if (const Ref<LiveOpPopup> popup = event->Join()) Destroy(popup->Owner());
    event->SimulateTimeAway();
  }
}

/// Closes all popups that open by themselves.
void CloseAll(ScreenshotTool& tool) {
  for (int i = 0; i < 20; ++i) {
    for (const Ref<Popup>& popup : FindAll<Popup>()) {
      if (popup && popup->isVisible()) popup->Hide(true);
    }
    tool.Wait(0.4f);
  }
  BlockUI::Unblock();
}

/// Opens the menu on a Saturday morning at level 150, for a player who takes part in all running events.
void OpenFullestMenu(ScreenshotTool& tool) {
  Device::SetClock([] { return DateTime(2027, 1, 2, 9, 0, 0, DateKind::Utc); });
  tool.UseReleaseConfiguration();
  tool.StartPlayer();
  PlayerProfile& profile = PlayerProfile::Instance();
  profile.levelData().levelNum = 149;
  profile.SetNickname("Lena", false);
  profile.missionsData().playerJoinedMissions = true;
  TutorialData& tutorials = profile.tutorialData();
  tutorials.treasureIslandIsComplete = tutorials.collections1FTUEIsComplete = true;
  tutorials.collections2FTUEStep = 1;
  DioramaManager::SetState({6, 3, 120});
  RewardsBarUI::SetHasOnboarded(true);
  AllStarArenaManager::Initialise();
  StartOffers(tool);
  JoinAllEvents();
  tool.OpenMenu(150);
  CloseAll(tool);
  profile.currencyData().coins = 123450;
  tool.Wait(2);
}

const ScreenshotTool::Pictures kPictures({{"menu-fullest", OpenFullestMenu}});

}  // namespace

}  // namespace quillmoor
