#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Ads between the stages of a level.
class CustomAdRemoteConfig {
 public:
  int levelsBeforeFirstAd = 10;
  bool adsBetweenStages = false;
  int levelsBeforeFirstAdBetweenStages = 10;
  int daysBeforeFirstAdBetweenStages = 3;
  FIELDS(levelsBeforeFirstAd, adsBetweenStages, levelsBeforeFirstAdBetweenStages,
         daysBeforeFirstAdBetweenStages)
};

}  // namespace quillmoor
