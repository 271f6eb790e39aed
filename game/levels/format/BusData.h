#pragma once

#include "game/core/view/BlockColor.h"

namespace quillmoor {

/// One bus of a stage's line; without a colour it gets one when the stage begins.
struct BusData {
  BlockColor color = BlockColor::None;
  int seats = 3;
};

}  // namespace quillmoor
