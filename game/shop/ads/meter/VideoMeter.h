#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Once a day the menu reminds of the videos that still bring something.
class VideoMeter : public MenuWindow {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
