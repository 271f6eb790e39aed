#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu explains that extra spaces are counted differently again.
class ExtraSpaceNews : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
