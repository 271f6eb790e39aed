#include "game/menu/profile/NameQuestion.h"

#include "game/menu/profile/NamePopup.h"
#include "game/play/AIPlayer.h"

namespace quillmoor {

COMPONENT(NameQuestion, MenuPopup)

bool NameQuestion::IsDue() {
  return !AIPlayer::aiBotPlaying && !NamePopup::IsAnswered();
}

}  // namespace quillmoor
