#pragma once

#include "engine/Scene.h"

namespace quillmoor {

enum class TutorialTrigger { MainMenu, MissionsObjectivesScreen };

/// Leads the player through new features step by step. Switched off until it is built.
class TutorialHandler {
 public:
  /// Ends with the tutorial.
  static engine::Task<> PlayTutorial(bool /*isNextStep*/, TutorialTrigger) { co_return; }
  static bool IsTutorialInProgress() { return false; }
};

}  // namespace quillmoor
