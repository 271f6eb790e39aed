#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

/// The balloons on the menu, there as long as the player has not collected today's.
class DailyBonusWidget : public WidgetControllerUser {
  WIRED
 public:
  void OnClick();

 protected:
  void Start() override;

 private:
  engine::Task<> Watch();
  void Refresh();
};

}  // namespace quillmoor
