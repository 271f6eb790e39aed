#pragma once

namespace quillmoor {

/// Performance report without a window: frame times, start-up time and memory.
class PerformanceReport {
 public:
  static int Print();
};

}  // namespace quillmoor
