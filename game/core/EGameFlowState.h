#pragma once

#include <cstdint>

namespace quillmoor {

/// Where on its road the game is.
enum class EGameFlowState : int32_t {
  SetupScene = 0,
  MainMenu = 1,
  NormalProgressionGame = 2,
  BusCalendarMiniGame = 3,
  AllStarArenaGame = 4
};

}  // namespace quillmoor
