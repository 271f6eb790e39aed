#include "game/board/boosters/ExtraSpaceNews.h"

#include "game/board/boosters/ExtraSpaceRevertPopup.h"

namespace quillmoor {

COMPONENT(ExtraSpaceNews, MenuPopup)

bool ExtraSpaceNews::IsDue() {
  return ExtraSpaceRevertPopup::CanShow();
}

}  // namespace quillmoor
