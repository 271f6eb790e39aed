#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu introduces the partner event, once in each.
class PartnerNews : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  bool IsStillDue() override { return IsDue(); }
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
