#pragma once

namespace quillmoor {

/// Prints when each timed event runs, and what players get from them in a year.
class EventCalendar {
 public:
  static int Print();
};

}  // namespace quillmoor
