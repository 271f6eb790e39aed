#pragma once

namespace quillmoor {

/// Plays the weekly leagues for months in seconds, and tells how far players get who win so many levels a day.
class LeagueForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
