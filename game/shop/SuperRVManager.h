#pragma once

namespace quillmoor {

/// A video that pays more than others, now and then. Switched off until it is built.
class SuperRVManager {
 public:
  static void OnLevelCompleted() {}
  static bool IsRvAvailable() { return false; }
};

}  // namespace quillmoor
