#include "engine/Random.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/debug/pictures/Album.h"
#include "game/menu/BottomBarTab.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/missions/MissionObjectiveCell.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/meta/missions/MissionTooltips.h"
#include "game/meta/missions/MissionsMainMenu.h"

namespace quillmoor {

namespace {

using Missions = MissionObjectivesController;

/// A player who builds his first island, with one mission done.
void OpenMenu(Album& album) {
  RemoteConfigsLoader::missionsRemoteConfig.isEnabled = true;
  RemoteConfigsLoader::missionsRemoteConfig.LoadJsons();
  PlayerProfile::Instance().levelData().levelNum = 29;
  PlayerProfile::Instance().missionsData().playerJoinedMissions = true;
  DioramaManager::SetState({0, 3, 120});
  engine::Random::Restart(7);
  Missions::Instance()->InitializeObjectives();
  Missions::Instance()->ActiveObjectives().at(1)->DebugCompleteObjective();
  album.OpenMenu(30);
}

void ShowList(Album& album) {
  OpenMenu(album);
  BottomBarTab::onTabNotification(BottomBarTab::EBottomTab::MISSIONS, true);
  for (const engine::Ref<BottomBarTab>& tab : engine::FindAll<BottomBarTab>()) {
    if (tab->tabType == BottomBarTab::EBottomTab::MISSIONS) tab->OnClickButton();
  }
  album.Wait(1.5f);
}

void ShowClaim(Album& album) {
  ShowList(album);
  for (const auto& cell : engine::FindAll<MissionObjectiveCell>()) {
    if (!cell->Shown()->IsReadyToClaim()) continue;
    cell->OnCellTap();
    break;
  }
  for (const char* moment : {"tick", "flight", "next"}) {
    album.Wait(0.6f);
    album.SaveMoment(moment);
  }
  album.Wait(1.5f);
}

void ShowTooltips(Album& album) {
  OpenMenu(album);
  for (const auto& objective : Missions::Instance()->ActiveObjectives())
    Missions::OnObjectiveProgress(objective->ObjectiveId(), 1, false);
  Missions::LevelFinish(true);
  engine::FindFirst<MissionTooltips>()->ShowUpdated().Forget();
  album.Wait(2.6f);
}

const Album::Pictures kPictures({
    {"missions", ShowList},
    {"missions-claim", ShowClaim},
    {"missions-after-level", ShowTooltips},
});

}  // namespace

}  // namespace quillmoor
