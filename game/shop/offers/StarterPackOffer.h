#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Now and then the menu shows new players their pack, for as long as they can buy it.
class StarterPackOffer : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
