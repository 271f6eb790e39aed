#include "game/play/boosters/ExtraSpaceNews.h"

#include "game/play/ExtraSpaceRevertPopup.h"

namespace quillmoor {

COMPONENT(ExtraSpaceNews, MenuPopup)

bool ExtraSpaceNews::IsDue() {
  return ExtraSpaceRevertPopup::CanShow();
}

}  // namespace quillmoor
