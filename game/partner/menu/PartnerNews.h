#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// The menu introduces the partner event, once in each.
class PartnerNews : public MenuWindow {
  WIRED
 protected:
  bool IsDue() override;
  bool IsStillDue() override { return IsDue(); }
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
