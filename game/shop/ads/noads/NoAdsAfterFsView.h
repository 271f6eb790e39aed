#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

/// Popup that asks the player whether to remove ads or to keep them.
class NoAdsAfterFsView : public Popup {
  REFLECTED
 public:
  void TryShow(const PopupParameters& parameters) override;

  // Called by the buttons.
  void OnKeepAdsPress();
  void OnRemoveAdsPress();

 protected:
  void Awake() override;
};

}  // namespace quillmoor
