#include "game/flow/MainMenuState.h"

#include "game/data/PlayerProfile.h"
#include "game/flow/AnalyticsUtils.h"
#include "game/flow/GameFlowManager.h"
#include "game/flow/Guarded.h"
#include "game/menu/BlockUI.h"
#include "game/menu/MainMenuController.h"

namespace quillmoor {

using namespace engine;

void MainMenuState::OnStateEnter() {
  if (!Scenes::Find(GameFlowManager::MAIN_MENU_SCENE)) return;  // a tool has opened a level alone
  OnStateEnterAsync(MainMenuController::Instance()).Forget();
}

Task<> MainMenuState::OnStateEnterAsync(Ref<MainMenuController> controller) {
  controller->initialQueueFinished = false;
  BlockUI::Block(BlockUI::BlockType::Transparent);
  co_await CancelledBy(controller->Life());
  controller->OnMainMenuEnter();
  AnalyticsUtils::TrackPerformanceLocation(AnalyticsUtils::EPerformanceLocation::MAIN_MENU);
  co_await Until([] { return PlayerProfile::Instance().isInit; });
  Guarded::Run("CheckNotifications", [&] { controller->CheckNotifications(); });
  BlockUI::Unblock();
  controller->initialQueueFinished = true;
}

}  // namespace quillmoor
