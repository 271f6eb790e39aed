#pragma once

namespace quillmoor {

/// A piggy bank that fills with each won level. Switched off until it is built.
class PiggyManager {
 public:
  static void Initialize() {}
};

}  // namespace quillmoor
