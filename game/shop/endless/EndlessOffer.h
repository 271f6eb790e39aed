#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Menu popup that opens the endless offer once a day.
class EndlessOffer : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  PopupParameters Parameters() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
