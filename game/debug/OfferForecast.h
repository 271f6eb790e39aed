#pragma once

namespace quillmoor {

/// Lives through a month with three players, one who never pays, one who buys the starter pack and one who
/// watches every video, and tells which offer came on which day.
class OfferForecast {
 public:
  static int Print();
};

}  // namespace quillmoor
