#pragma once

#include <string>

#include "game/data/records/SeasonPassData.h"

namespace quillmoor {

/// Chooses the running season pass. Switched off until it is built.
class SeasonPassManager {
 public:
  static bool IsActiveSeason(const std::string&) { return false; }
  /// Of two passes the one that began later; null when neither is known.
  static const SeasonPassData* GetNewerSeasonPassData(const SeasonPassData&, const SeasonPassData&) {
    return nullptr;
  }
};

}  // namespace quillmoor
