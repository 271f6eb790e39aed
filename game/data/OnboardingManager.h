#pragma once

#include "game/data/BoosterType.h"

namespace quillmoor {

class OnboardingRemoteConfigV2;

/// Which tutorials a new player sees, and from which level on features are available.
class OnboardingManager {
 public:
  static const OnboardingRemoteConfigV2& config();
  static bool isShowBoosterOnboarding();
  static bool isShowDioramaOnboarding();
  static int inLevelTextOnboardingVersion();
  static int dioramaFirstLevel();
  static int leaderboardFirstLevel();
  static int appRaterMinLevel();

  /// Returns true if the booster is free in the next level.
  static bool IsUnlimitedBooster(BoosterType boosterType);
  static bool IsBoosterTutorialVideoActive(BoosterType boosterType);
  static bool IsInGameHandTutorialEnabled(int level, int stage);
  static bool IsInGameHandTutorialLevelEnabled(int level);
  static int GetUnlockLevel(BoosterType boosterType);
};

}  // namespace quillmoor
