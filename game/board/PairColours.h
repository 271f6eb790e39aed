#pragma once

#include "engine/Maths.h"

namespace quillmoor {

/// Keys and locks of one number have one colour.
engine::Colour PairColour(int index);

}  // namespace quillmoor
