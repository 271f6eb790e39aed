#pragma once

namespace quillmoor {

/// What several features report in the same words. Switched off until it is built.
class AnalyticsUtils {
 public:
  /// The balances with which a new player starts.
  static void HandleNewUserTransactionEvents() {}
};

}  // namespace quillmoor
