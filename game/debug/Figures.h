#pragma once

namespace quillmoor {

/// Measures the first scene without a window: how long frames take, how quickly the game stands, its memory.
class Figures {
 public:
  static int Print();
};

}  // namespace quillmoor
