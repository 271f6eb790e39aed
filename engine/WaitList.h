#pragma once

#include <vector>

#include "engine/Task.h"

namespace engine {

/// The waits of one stage of the frame, in the order of their beginning. Waits may come and go while it runs;
/// one that begins meanwhile has its first turn next time.
class WaitList {
 public:
  void Add(Wait& wait);
  void Remove(Wait& wait);
  /// Goes on with all coroutines whose wait is over. A wait that began in this very frame stays, unless the
  /// stage is for just that.
  void Run(bool isSameFrameAllowed);
  void AbandonAll();

 private:
  void CloseGaps();
  std::vector<Wait*> _waits;  // null where one has left
};

}  // namespace engine
