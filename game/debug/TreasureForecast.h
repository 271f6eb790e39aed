#pragma once

namespace quillmoor {

/// Lets thousands of crews set off to the treasure, and tells how many arrive and what each of them gets.
class TreasureForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
