#pragma once

#include "engine/Scene.h"
#include "engine/time/DateTime.h"

namespace quillmoor {

/// Label with the short name of a weekday, above a column of the calendar.
class DayOfWeekText : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  engine::WeekDay day = engine::WeekDay::Sunday;
  int maxCharCount = 3;  // 0: the whole name
};

}  // namespace quillmoor
