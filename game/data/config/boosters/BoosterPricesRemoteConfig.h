#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// What one booster costs, in coins.
class BoosterPricesRemoteConfig {
 public:
  int undoPrice = 40;
  int extraSpacePrice = 120;
  int shufflePrice = 20;
  int magnetPrice = 80;
  FIELDS(undoPrice, extraSpacePrice, shufflePrice, magnetPrice)
};

}  // namespace quillmoor
