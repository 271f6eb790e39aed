#pragma once

#include "engine/Action.h"
#include "game/data/rewards/SpinnerDefinition.h"

namespace quillmoor {

/// The spins that wait at the winners wheel. Switched off until it is built.
class SpinManager {
 public:
  /// While there is no wheel, what it would draw is drawn without it.
  static bool IsAvailable() { return false; }
  static void QueueSpin(const SpinnerDefinition&) {}
  static void ShowNextSpin() {}
  static bool hasPendingSpins() { return false; }
  /// The last spin is over.
  static engine::Event<>& onSpinsExhausted() {
    static engine::Event<> event;
    return event;
  }
};

}  // namespace quillmoor
