#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Hands out what the server keeps for the player, one gift a visit.
class ServerGifts : public MenuPopup {
  WIRED
 protected:
  void Start() override;
  bool IsDue() override;
  PopupParameters Parameters() override;

 private:
  engine::Task<> AwaitGifts();
  /// The server did not hear of them, or has not answered.
  static void LeaveOutPaid();
};

}  // namespace quillmoor
