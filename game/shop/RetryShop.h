#pragma once

namespace quillmoor {

/// Sells retries. Switched off until it is built.
class RetryShop {
 public:
  /// False when there is none.
  static bool Show() { return false; }
};

}  // namespace quillmoor
