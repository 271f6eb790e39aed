#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Now and then the menu offers a prize for one video.
class SuperVideo : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
