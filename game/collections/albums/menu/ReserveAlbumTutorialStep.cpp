#include "game/collections/albums/menu/ReserveAlbumTutorialStep.h"

#include "game/board/level/AIPlayer.h"
#include "game/menu/tutorials/TutorialHandler.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ReserveAlbumTutorialStep, MenuStep)

Task<bool> ReserveAlbumTutorialStep::Run(Ref<PopupQueue>) {
  co_return TutorialHandler::CanCollectionsTuto() && !AIPlayer::aiBotPlaying;
}

}  // namespace quillmoor
