#pragma once

namespace quillmoor {

/// The bar that fills with each won level until a wheel turns. Switched off until it is built.
class RewardsBarUI {
 public:
  static void ReportWin() {}
  /// The player knows it already.
  static bool HasOnboarded() { return true; }
  /// True when it had something to explain.
  static bool ShowExplanation() { return false; }
};

}  // namespace quillmoor
