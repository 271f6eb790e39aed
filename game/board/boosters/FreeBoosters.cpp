#include "game/board/boosters/FreeBoosters.h"

#include "game/board/boosters/UnlimitedBoosterFTUEPopup.h"

namespace quillmoor {

COMPONENT(FreeBoosters, MenuPopup)

bool FreeBoosters::IsDue() {
  return UnlimitedBoosterFTUEPopup::CanShow();
}

}  // namespace quillmoor
