#include "game/profile/NameQuestion.h"

#include "game/board/level/AIPlayer.h"
#include "game/profile/NamePopup.h"

namespace quillmoor {

COMPONENT(NameQuestion, MenuPopup)

bool NameQuestion::IsDue() {
  return !AIPlayer::aiBotPlaying && !NamePopup::IsAnswered();
}

}  // namespace quillmoor
