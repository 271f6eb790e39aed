#pragma once

namespace quillmoor {

/// Plays the partner event with partners of the server's own, and tells how many houses players finish who
/// win so many levels a day, and what it pays them.
class PartnerForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
