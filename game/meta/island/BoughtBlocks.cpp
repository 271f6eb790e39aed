#include "game/meta/island/BoughtBlocks.h"

#include "game/data/BaseDataStorage.h"
#include "game/data/PlayerProfile.h"
#include "game/menu/MainMenuController.h"
#include "game/menu/tutorials/TutorialHandler.h"
#include "game/meta/island/DioramaManager.h"
#include "game/meta/island/DioramaPager.h"
#include "game/meta/missions/BuildingFinale.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/meta/missions/MissionRewards.h"
#include "game/ui/controls/WrappedCoins.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BoughtBlocks, MenuStep)

namespace {

bool AreWaiting() {
  return PlayerProfile::Instance().dioramaData().blockAmmo > 0 && !DioramaManager::OutOfDioramas();
}

/// What is poured before that stands on it from the start, and nobody sees it come.
bool IsIslandThere() {
  const Ref<DioramaPager> pager = DioramaPager::Instance();
  return !pager || pager->diorama();
}

/// Neither a window nor a page of the menu has the player's attention, and none is about to open.
bool IsIslandInSight() {
  const Ref<DioramaPager> pager = DioramaPager::Instance();
  const Ref<MainMenuController> menu = FindFirst<MainMenuController>();  // it may be on its way out
  return pager && menu && pager->IsInSight() && menu->initialQueueFinished &&
         !TutorialHandler::IsTutorialInProgress();
}

}  // namespace

Task<bool> BoughtBlocks::Run(Ref<PopupQueue>) {
  co_await CancelledBy(Life());
  if (AreWaiting()) co_await Until(&IsIslandThere);
  if (!AreWaiting()) co_return false;
  // They leave the record in the same write that brings what they build.
  const int blocks = std::exchange(PlayerProfile::Instance().dioramaData().blockAmmo, 0);
  MissionRewards::Paid paid;
  if (MissionObjectivesController::IsUnlocked()) {
    paid = MissionRewards::Pour(blocks, {});
    // As after a claim: what was built stays, and the second building asks for one mission more.
    MissionObjectivesController::Instance()->PlayerJoinedMissions();
    MissionObjectivesController::Instance()->AddMissingObjective();
  } else {
    DioramaManager::ApplyAmmo(blocks);
  }
  BaseDataStorage::WriteQueuedAtOnce();
  std::vector<Reward> gifts = std::move(paid.ofBuildings);
  gifts.insert(gifts.end(), paid.ofIslands.begin(), paid.ofIslands.end());
  Show(blocks, std::move(gifts)).Forget();
  co_return true;
}

/// The player need not wait for it.
Task<> BoughtBlocks::Show(int blocks, std::vector<Reward> gifts) {
  co_await CancelledBy(Life());
  const Ref<BuildingFinale> finale = FindFirst<BuildingFinale>();
  {
    const WrappedCoins closed(gifts);
    // Whoever looks at another island meanwhile still gets the gift.
    if (const Ref<DioramaPager> pager = DioramaPager::Instance())
      co_await EvenIfCancelled(pager->Receive(blocks));
    if (!finale || gifts.empty()) co_return;
    co_await Until(&IsIslandInSight);
  }
  co_await finale->OpenGift(std::move(gifts));
}

}  // namespace quillmoor
