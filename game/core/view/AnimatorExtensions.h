#pragma once

#include "engine/animation/Animator.h"

namespace quillmoor {

/// Waits for what a figure plays.
class AnimatorExtensions {
 public:
  /// Until the figure has left a state, and no longer than so many frames.
  static engine::Routine WaitForAnimationState(engine::Ref<engine::Animator> animator,
                                               std::string animationStateName, int watchdog) {
    for (int frames = 0; frames < watchdog; ++frames) {
      if (!animator || animator->CurrentState() != animationStateName) co_return;
      co_await engine::NextFrame();
    }
  }
};

}  // namespace quillmoor
