#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Opens the calendar again when the player returns from one of its levels.
class ReopenCalendarStep : public MenuPopup {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
