#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// An extra slot in the tray, which costs coins or a video.
class PurchasableSlotRemoteConfig {
 public:
  bool isEnabled = false;
  int minLevel = 12;  // counted from 1
  int slotPrice = 100;
  int minLevelForRv = 40;
  bool rvForNonPayers = true;
  bool rvForPayers = true;
  int rvCoinBalance = 80;  // the video is only offered to players with fewer coins
  int levelRetryForRv = 3;
  int cooldownTimeForRv = 10;
  int cooldownLevelForRv = 2;
  FIELDS(isEnabled, minLevel, slotPrice, minLevelForRv, rvForNonPayers, rvForPayers, rvCoinBalance,
         levelRetryForRv, cooldownTimeForRv, cooldownLevelForRv)

  /// Returns true if the slot is switched on and the player has reached `minLevel`.
  bool IsEnabled() const;
  std::string ToString() const;
};

}  // namespace quillmoor
