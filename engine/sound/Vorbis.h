#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// The samples of an OGG file, those of one moment side by side. Empty when the decoder refuses it.
std::vector<int16_t> DecodeVorbis(std::string_view file);

}  // namespace engine
