#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Menu step that reopens the calendar when the player returns from one of its levels.
class ReopenCalendarStep : public MenuPopup {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
