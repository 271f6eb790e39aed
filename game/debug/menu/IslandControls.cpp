#include "game/board/level/GameManager.h"
#include "game/board/zones/ZoneManager.h"
#include "game/data/PlayerProfile.h"
#include "game/debug/menu/DebugAttachZephro.h"
#include "game/debug/menu/DebugControls.h"
#include "game/flow/GameFlowManager.h"
#include "game/meta/island/Diorama.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/play/result/GameOverUI.h"

namespace quillmoor {

using namespace engine;
using Missions = MissionObjectivesController;

namespace {

/// What the menu and the building beside a level show next begins there.
void SetState(DioramaState state) {
  state.zoneIndex = std::clamp(state.zoneIndex, 0, ZoneManager::GetComingSoonIndex());
  Diorama& island = DioramaManager::GetDioramaForIndex(state.zoneIndex);
  state.propIndex = std::clamp(state.propIndex, 0, island.PropCount());
  const int cost = state.propIndex < island.PropCount() ? island.GetPropCost(state.propIndex) : 0;
  state.propProgress = std::clamp(state.propProgress, 0, std::max(0, cost - 1));
  DioramaManager::DebugSetState(state);
}

}  // namespace

void DebugAttachZephro::SetMissionsDebugMenu(Screen& screen) {
  screen.AddToggle("Enable cheat complete", Missions::DEBUGEnableCheatComplete(),
                   &Missions::SetCheatCompleteActive);
  screen.AddButton("Get new objectives", [] {
    if (Missions::Exists()) Missions::Instance()->DebugGetNewRandomObjectives();
  });
  screen.AddLabel("All Objectives:");
  if (!Missions::Exists()) return;
  for (const ActiveObjective::Definition& objective : Missions::Instance()->AllObjectives()) {
    screen.AddButton(std::string(NameOf(objective->id)), [objective] {
      if (Missions::Exists()) Missions::Instance()->DebugEnableObjective(objective);
    });
  }
}

void DebugAttachZephro::SetDioramaDebugMenu(Screen& screen) {
  const DioramaState state = DioramaManager::currentState();
  AddAmount(screen, "block amount", DioramaManager::BlockAmmo(), &DioramaManager::SetAmmo);
  AddAmount(screen, "zone number", state.zoneIndex, [](int zone) { SetState({zone}); });
  AddAmount(screen, "props completed", state.propIndex, [](int buildings) {
    const DioramaState now = DioramaManager::currentState();
    SetState({now.zoneIndex, buildings, now.propProgress});
  });
  AddAmount(screen, "prop progress", state.propProgress, [](int blocks) {
    const DioramaState now = DioramaManager::currentState();
    SetState({now.zoneIndex, now.propIndex, blocks});
  });
  if (!Scenes::Find(GameFlowManager::GAME_SCENE)) return;
  screen.AddButton("Show Unlock", [] {
    SetState({DioramaManager::GetZoneNum() + 1});
    GameFlowManager::Instance()->LoadMainMenu(true);
  });
  screen.AddButton("Show Diorama Sequence", [] {
    const Ref<GameManager> game = GameManager::Instance();
    if (!game) return;
    game->WinLevel();
    GameOverUI::Instance()->Next(false);
  });
}

}  // namespace quillmoor
