#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Menu step that shows `ExtraSpaceRevertPopup`, once the player has left the variant with another count of
/// extra spaces.
class ExtraSpaceNews : public MenuPopup {
  REFLECTED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
