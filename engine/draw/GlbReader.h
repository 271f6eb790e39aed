#pragma once

#include <cstddef>
#include <span>

#include "engine/draw/Model.h"

namespace engine {

/// Reads a .glb file; throws std::exception with the reason when it is damaged or wants what we do not draw.
Model ReadGlb(std::span<const std::byte> glb);

}  // namespace engine
