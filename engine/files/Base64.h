#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Bytes as letters that links and tokens may hold: Base64 with - and _, and without padding.
std::string ToBase64(std::string_view bytes);
/// Also takes + and /, and padding. None for anything else.
std::optional<std::string> FromBase64(std::string_view text);

/// What a token of three parts, with points between them, says: the middle part. It proves nothing.
std::optional<std::string> TokenClaims(std::string_view token);

}  // namespace engine
