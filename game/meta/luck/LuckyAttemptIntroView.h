#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows the stars that are about to fall onto the barrels. Switched off until it is built.
class LuckyAttemptIntroView {
 public:
  /// The callback runs when the player goes on.
  static void ShowIntro(engine::Action<> continueCallback) { continueCallback(); }
};

}  // namespace quillmoor
