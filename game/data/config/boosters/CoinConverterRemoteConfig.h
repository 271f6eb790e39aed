#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// The coins that a player gets in place of unlimited use of a booster that is not unlocked yet.
class CoinConverterRemoteConfig {
 public:
  int unlimitedUndoBoosterCoinValue = 30;
  int unlimitedShuffleBoosterCoinValue = 30;
  int unlimitedExtraSpaceBoosterCoinValue = 30;
  int unlimitedMagnetBoosterCoinValue = 30;
  FIELDS(unlimitedUndoBoosterCoinValue, unlimitedShuffleBoosterCoinValue, unlimitedExtraSpaceBoosterCoinValue,
         unlimitedMagnetBoosterCoinValue)
};

}  // namespace quillmoor
