#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Popup that converts the retries which the player has bought into coins, after the remote configuration has
/// switched retries off.
class ConvertRetriesPopup : public MenuPopup {
  REFLECTED
 protected:
  bool IsDue() override;
  PopupParameters Parameters() override;

 private:
  static int Coins();
};

}  // namespace quillmoor
