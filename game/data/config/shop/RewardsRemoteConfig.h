#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// More ways to earn trophies.
class RewardsRemoteConfig {
 public:
  bool giveMoreTrophies = false;
  bool giveTrophiesFirstTry = false;
  bool giveTrophiesLiveOps = false;
  FIELDS(giveMoreTrophies, giveTrophiesFirstTry, giveTrophiesLiveOps)
};

}  // namespace quillmoor
