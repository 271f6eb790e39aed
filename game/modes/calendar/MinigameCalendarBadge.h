#pragma once

#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

/// The bus calendar's badge in the menu. A red dot shows that today's bus is not won yet.
class MinigameCalendarBadge : public WidgetControllerUser {
  REFLECTED
 public:
  void OpenCalendar();

 protected:
  void Start() override;

 private:
  void UpdateNotification();
};

}  // namespace quillmoor
