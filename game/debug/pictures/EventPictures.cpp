#include "game/core/TrustedTime.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/debug/pictures/Album.h"
#include "game/events/LiveOpBadge.h"
#include "game/events/LiveOpGroup.h"
#include "game/events/LiveOpManager.h"
#include "game/events/LiveOpPopup.h"
#include "game/meta/wheel/RewardsBarUI.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

namespace {

LiveOp& Race() {
  return *LiveOpManager::GetLiveOp("blockrace");
}

/// The menu of a player who can join.
void OpenMenu(Album& album, int level) {
  album.StartPlayer();
  PlayerProfile& profile = PlayerProfile::Instance();
  profile.levelData().levelNum = level - 1;
  profile.SetNickname("Lena", false);
  RemoteConfigsLoader::BlockRaceRemoteConfig.newVisuals = true;
  LiveOpCalendarConfig always;
  for (const char* day : {"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"})
    always.blockRace.events.push_back({day, 0, 1440});
  RemoteConfigsLoader::LiveOpRemoteConfig.SetJson(ToJson(always));
  profile.liveOpData().ClearAllData();
  LiveOpManager::Load();
  RewardsBarUI::SetHasOnboarded(true);
  album.OpenMenu(level);
  TrustedTime::SetDebugOverrideDateTime(true);
  TrustedTime::ResetOffset();
}

void Pass(double hours) {
  TrustedTime::IncreaseOffset(TimeSpan::FromHours(hours));
  Race().SimulateTimeAway();
}

void Win(int levels) {
  for (int i = 0; i < levels; ++i) {
    ++PlayerProfile::Instance().levelData().levelNum;
    LiveOpManager::ReportWin(false);
  }
}

void End() {
  TrustedTime::ResetOffset();
  TrustedTime::SetDebugOverrideDateTime(false);
}

void ShowBadge(Album& album) {
  OpenMenu(album, 30);
  album.Wait(1.2f);
  album.SaveMoment("start");
  if (const Ref<LiveOpPopup> popup = Race().Join()) Destroy(popup->Owner());
  Pass(8);
  Win(3);
  for (const Ref<LiveOpGroup>& row : FindAll<LiveOpGroup>()) row->UpdateBadges();
  FindFirst<LiveOpBadge>()->Collect().Forget();
  album.Wait(0.8f);
  album.SaveMoment("token");
  album.Wait(2);
  End();
}

void ShowAnnouncement(Album& album) {
  RemoteConfigsLoader::mainMenuForeshadowingRemoteConfig.enabled = true;
  OpenMenu(album, 6);
  album.Wait(2);
  RemoteConfigsLoader::mainMenuForeshadowingRemoteConfig = {};
  End();
}

void Explain(Album& album) {
  OpenMenu(album, 30);
  Race().InstantiateIntroPopup(true);
  album.Wait(1.2f);
  End();
}

void ShowRace(Album& album) {
  OpenMenu(album, 30);
  Race().Join();
  album.Wait(1.6f);
  album.SaveMoment("finding-players");
  album.Wait(4);
  album.SaveMoment("begins");
  Pass(14);
  Win(9);
  Race().InstantiateProgressPopup();
  album.Wait(0.5f);
  album.SaveMoment("before");
  album.Wait(2.5f);
  End();
}

void ShowVictory(Album& album) {
  OpenMenu(album, 30);
  if (const Ref<LiveOpPopup> popup = Race().Join()) Destroy(popup->Owner());
  Pass(9);
  Win(15);
  Race().InstantiateProgressPopup();
  album.Wait(2);
  album.SaveMoment("jumps");
  album.Wait(0.5f);
  album.SaveMoment("lands");
  album.Wait(1.4f);
  album.SaveMoment("prize");
  RewardPanel::Instance()->DismissPopup();
  album.Wait(1.5f);
  End();
}

void ShowDefeat(Album& album) {
  OpenMenu(album, 30);
  if (const Ref<LiveOpPopup> popup = Race().Join()) Destroy(popup->Owner());
  Win(4);
  Pass(49);
  Race().InstantiateProgressPopup();
  album.Wait(4.5f);
  End();
}

const Album::Pictures kPictures({{"event-badge", ShowBadge},
                                 {"event-announced", ShowAnnouncement},
                                 {"block-race-intro", Explain},
                                 {"block-race", ShowRace},
                                 {"block-race-won", ShowVictory},
                                 {"block-race-lost", ShowDefeat}});

}  // namespace

}  // namespace quillmoor
