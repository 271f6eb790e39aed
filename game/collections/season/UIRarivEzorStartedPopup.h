#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

/// A new season has begun. "Continue" leads to the pass, and the menu's next popup waits until that closes.
class UIRarivEzorStartedPopup : public Popup {
  WIRED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;
  void OnContinue();
};

}  // namespace quillmoor
