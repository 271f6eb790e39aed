#include "game/meta/wand/WandNews.h"

#include "game/meta/wand/MagicWandUpdatePopup.h"

namespace quillmoor {

COMPONENT(WandNews, MenuPopup)

bool WandNews::IsDue() {
  return MagicWandUpdatePopup::CanShow();
}

}  // namespace quillmoor
