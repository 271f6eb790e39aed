#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Menu step that opens the introduction to the leagues once.
class LeagueTutorialPopup : public MenuPopup {
  REFLECTED
 protected:
  bool IsDue() override;
  PopupParameters Parameters() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
