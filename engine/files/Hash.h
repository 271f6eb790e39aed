#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// The SHA-256 of some bytes.
std::array<uint8_t, 32> Sha256(std::string_view bytes);
/// The same as 64 lower-case hexadecimal digits.
std::string Sha256Text(std::string_view bytes);

/// A number for a text that stays the same in every launch, so that what was scheduled under it can be found
/// again. Not safe against forgery.
int32_t StableHash(std::string_view text);

}  // namespace engine
