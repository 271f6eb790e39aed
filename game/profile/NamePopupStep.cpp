#include "game/profile/NamePopupStep.h"

#include "game/board/level/AIPlayer.h"
#include "game/profile/NamePopup.h"

namespace quillmoor {

COMPONENT(NamePopupStep, MenuPopup)

bool NamePopupStep::IsDue() {
  return !AIPlayer::aiBotPlaying && !NamePopup::IsAnswered();
}

}  // namespace quillmoor
