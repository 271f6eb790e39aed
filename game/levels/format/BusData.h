#pragma once

#include "game/core/view/BlockColor.h"

namespace quillmoor {

/// One bus of a bus stage. Without a colour it gets a random one when the stage begins.
struct BusData {
  BlockColor color = BlockColor::None;
  int seats = 3;
};

}  // namespace quillmoor
