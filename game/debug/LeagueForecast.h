#pragma once

namespace quillmoor {

/// Simulates months of weekly leagues in seconds, and prints how far players get by the levels they win a
/// day.
class LeagueForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
