#pragma once

namespace quillmoor {

/// Simulates thousands of runs to the treasure, and prints how many players arrive and what each of them
/// gets.
class TreasureForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
