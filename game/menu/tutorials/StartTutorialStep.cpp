#include "game/menu/tutorials/StartTutorialStep.h"

#include "game/collections/CollectionsManager.h"
#include "game/menu/MainMenuController.h"
#include "game/menu/tutorials/TutorialHandler.h"
#include "game/ui/collect/CollectUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(StartTutorialStep, MenuStep)

Task<bool> StartTutorialStep::Run(Ref<PopupQueue>) {
  // Wait for flying rewards, because the collections tutorial begins with a popup that they would cross.
  if (TutorialHandler::CanCollectionsTuto()) co_await WaitForFlyingRewards();
  co_await TutorialHandler::PlayTutorial(false, ETriggerEvent::MainMenu);
  const bool isSeen = TutorialHandler::IsTutorialInProgress() || CollectionsManager::IsUnlocking();
  if (isSeen) MainMenuController::Instance()->popupShown = true;
  co_return isSeen;
}

}  // namespace quillmoor
