#include "game/menu/tutorials/Lesson.h"

#include "game/collections/CollectionsManager.h"
#include "game/menu/MainMenuController.h"
#include "game/menu/tutorials/TutorialHandler.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Lesson, MenuStep)

Task<bool> Lesson::Run(Ref<PopupQueue>) {
  co_await CancelledBy(Life());
  co_await TutorialHandler::PlayTutorial(false, ETriggerEvent::MainMenu);
  const bool isSeen = TutorialHandler::IsTutorialInProgress() || CollectionsManager::IsUnlocking();
  if (isSeen) MainMenuController::Instance()->popupShown = true;
  co_return isSeen;
}

}  // namespace quillmoor
