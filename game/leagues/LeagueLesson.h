#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu greets the player in the leagues, once.
class LeagueLesson : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  PopupParameters Parameters() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
