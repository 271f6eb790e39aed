#pragma once

#include <string>

#include "game/events/LiveOpBadge.h"

namespace quillmoor {

/// The bomb race's place on the menu. It tells who is ahead.
class LOBombRaceBadge : public LiveOpBadge {
  WIRED
 public:
  const std::string& BombRaceIconWinning() const { return _bombRaceIconWinning; }
  const std::string& BombRaceIconLosing() const { return _bombRaceIconLosing; }

 private:
  std::string _bombRaceIconWinning, _bombRaceIconLosing;
};

}  // namespace quillmoor
