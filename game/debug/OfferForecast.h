#pragma once

namespace quillmoor {

/// Simulates a month of play for three players: one who never pays, one who buys the starter pack, and one
/// who watches every video. Prints which offers each of them sees on which day.
class OfferForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
