#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Retries are over: what the player has bought of them becomes coins.
class RetriesBecomeCoins : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  PopupParameters Parameters() override;

 private:
  static int Coins();
};

}  // namespace quillmoor
