#pragma once

#include "engine/Fields.h"
#include "game/data/BoosterType.h"

namespace quillmoor {

/// When the boosters unlock.
class OnboardingRemoteConfigV2 {
 public:
  int undoBoosterUnlockLevel = 7;
  int extraSpaceBoosterUnlockLevel = 10;
  int shuffleBoosterUnlockLevel = 15;
  int magnetBoosterUnlockLevel = 25;
  FIELDS(undoBoosterUnlockLevel, extraSpaceBoosterUnlockLevel, shuffleBoosterUnlockLevel,
         magnetBoosterUnlockLevel)
};

}  // namespace quillmoor
