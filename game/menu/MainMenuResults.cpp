#include "game/collections/CollectionsManager.h"
#include "game/data/rewards/RewardPanel.h"
#include "game/menu/BarrelRewardsPayout.h"
#include "game/menu/MainMenuController.h"
#include "game/menu/MenuBadge.h"
#include "game/meta/MagicWandController.h"
#include "game/ui/PopupQueue.h"

// What the last level has earned for the menu's features.
namespace quillmoor {

using namespace engine;

Task<> MainMenuController::CheckMagicWand() {
  using Wand = MagicWandController;
  if (Wand::available() && !Wand::hasOnboarded() && Wand::winsSaved() > 0) Wand::ShowExplanation();
  co_return;
}

Task<> MainMenuController::CheckBarrelRewards() {
  const std::vector<Reward> found = BarrelRewardsPayout::Pay();
  if (found.empty()) co_return;
  co_await CancelledBy(Life());
  RewardPanel& panel = *RewardPanel::Instance();
  Completion<> taken;
  panel.onDismiss.Add({*this, [taken]() mutable { taken.Complete(); }});
  panel.CollectViaBarrelBox(found, 1);
  co_await taken;
}

Task<> MainMenuController::CollectRewards() {
  co_await CancelledBy(Life());
  constexpr float kBetween = 0.2f;
  std::vector<Task<>> running;
  for (const Ref<MenuBadge>& badge : FindAll<MenuBadge>()) {
    if (!badge || !badge->HasSomethingToCollect()) continue;
    co_await Seconds(kBetween);
    running.push_back(badge->Collect());
  }
  co_await AllOf(std::move(running));
}

Task<> MainMenuController::UpdateCollectionsLevelProgress() {
  if (!CollectionsManager::IsEnabled()) co_return;
  co_await CancelledBy(Life());
  if (CollectionsManager::levelWonReported()) {
    CollectionsManager::PlayLevelProgressIncrement();
    co_await Seconds(1);
  }
  if (CollectionsManager::HasPendingLevelCardPack()) {
    _popupQueue->Enqueue(&CollectionsManager::OpenPendingLevelCardPack, {}, 10);
  }
}

}  // namespace quillmoor
