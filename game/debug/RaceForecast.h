#pragma once

namespace quillmoor {

/// Plays the races every day for months in seconds, and tells how often players win who play so many
/// levels a day.
class RaceForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
