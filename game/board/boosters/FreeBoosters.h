#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Menu step that shows `UnlimitedBoosterFTUEPopup`.
class FreeBoosters : public MenuPopup {
  REFLECTED
 protected:
  void Awake() override;
  bool IsDue() override;
};

}  // namespace quillmoor
