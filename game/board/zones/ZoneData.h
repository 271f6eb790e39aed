#pragma once

#include "engine/Maths.h"

namespace quillmoor {

/// The colours of a board.
struct ZoneData {
  engine::Colour wallColor, platformColor;
};

}  // namespace quillmoor
