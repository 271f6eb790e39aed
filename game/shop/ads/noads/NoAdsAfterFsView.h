#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

/// Asks players who see ads between levels whether they want to go on with them.
class NoAdsAfterFsView : public Popup {
  WIRED
 public:
  void TryShow(const PopupParameters& parameters) override;

  // For its buttons.
  void OnKeepAdsPress();
  void OnRemoveAdsPress();

 protected:
  void Awake() override;
};

}  // namespace quillmoor
