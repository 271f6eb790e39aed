#pragma once

namespace quillmoor {

/// Offers help for some hours to players who lose again and again. Switched off until it is built.
class TimedEOLOfferManager {
 public:
  static void ReportLoss() {}
};

}  // namespace quillmoor
