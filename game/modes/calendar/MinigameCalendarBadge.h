#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

/// The bus calendar's place on the menu. A red mark says that today's bus still waits.
class MinigameCalendarBadge : public WidgetControllerUser {
  WIRED
 public:
  void OpenCalendar();

 protected:
  void Start() override;

 private:
  void ShowWhetherItWaits();
};

}  // namespace quillmoor
