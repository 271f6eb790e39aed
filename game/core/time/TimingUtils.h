#pragma once

#include <functional>
#include <memory>

#include "engine/Scene.h"

namespace quillmoor {

/// Waits in whole seconds of game time.
class TimingUtils {
 public:
  /// Calls after one second less than the delay: it counts the moment of the call as the first one. A delay
  /// of 1 calls at once. Nothing can take it back, so a callback whose owner may be gone names its owner.
  static void DelayedCall(engine::Action<> onTimeout, int timeDelay);

  /// Until something is ready, but no longer than so many seconds, and at least one. Whoever needs to know
  /// which it was asks again.
  static engine::Task<> CheckTimeout(std::function<bool()> isReady, int timeOut);
  /// Until a task has ended in whatever way. It goes on by itself when the time is over.
  template <class T>
  static engine::Task<> CheckTimeout(engine::Task<T> awaiter, int timeout) {
    const auto task = std::make_shared<engine::Task<T>>(std::move(awaiter));
    return CheckTimeout([task] { return task->IsDone(); }, timeout);
  }
};

}  // namespace quillmoor
