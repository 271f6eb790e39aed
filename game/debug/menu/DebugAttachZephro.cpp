#include "game/debug/menu/DebugAttachZephro.h"

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/modes/AllStarArenaRemoteConfigV2.h"
#include "game/flow/GameFlowManager.h"

namespace quillmoor {

void DebugAttachZephro::Build(Screen& screen) {
  screen.SetIcon("wrench");
  const auto flow = engine::FindFirst<GameFlowManager>();
  _isFilled = flow && (flow->IsInMainMenu() || flow->IsInGame());
  if (!_isFilled) {
    screen.AddLabel("The game is still starting. Open this panel again when the menu is shown.");
    return;
  }
  const auto add = [&screen](const char* title, const std::function<void(Screen&)>& fill) {
    screen.OpenFoldout(title);
    fill(screen);
    screen.CloseFoldout();
  };
  add("Levels", [this](Screen& page) { SetLevelDebugMenu(page); });
  add("Missions", &SetMissionsDebugMenu);
  add("Date & Time", [this](Screen& page) { SetTimeDebugMenu(page); });
  add("Player", &SetPlayerDebugMenu);
  add("AI Bot", &SetAIBotMenu);
  add("Force Language", &SetLanguageDebugMenu);
  add("Live Ops", &SetLiveOpsDebugMenu);
  add("Zuvuro Dadedav", &SetZuvuroDadedavDebugMenu);
  add("Super RV", &SetSuperRVDebugMenu);
  add("ECPM Segmentation", &SetECPMDebugMenu);
  add("RV Controller", &SetRvDebugMenu);
  add("Treasure Island", &SetTreasureIslandDebugMenu);
  add("Leaderboards", &SetLeaderboardsDebugMenu);
  if (RemoteConfigsLoader::allStarArenaRemoteConfigV2.isEnabled)
    add("All Stars Arena", &SetAllStarsArenaMenu);
  add("Monetization", &SetMonetizationDebugMenu);
  add("Diorama", &SetDioramaDebugMenu);
  add("Season Pass", &SetSeasonPassDebugMenu);
  add("Keyboard shortcuts", &SetShortcutsDebugMenu);
  add("Server", &SetServerDebugMenu);
  add("IDs", &SetIDDebugMenu);
  add("PurchasableSlot", &SetPurchasableSlotDebugMenu);
  add("Collections", &SetCollectionsDebugMenu);
}

}  // namespace quillmoor
