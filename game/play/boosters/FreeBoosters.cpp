#include "game/play/boosters/FreeBoosters.h"

#include "game/play/UnlimitedBoosterFTUEPopup.h"

namespace quillmoor {

COMPONENT(FreeBoosters, MenuPopup)

bool FreeBoosters::IsDue() {
  return UnlimitedBoosterFTUEPopup::CanShow();
}

}  // namespace quillmoor
