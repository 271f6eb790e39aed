#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace engine {

/// The small form of a letter from A to Z; everything else stays.
constexpr char Lower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
}

/// "Coins" as "coins".
inline std::string InSmallLetters(std::string_view name) {
  std::string small(name);
  std::ranges::transform(small, small.begin(), Lower);
  return small;
}

/// Whether two names differ in nothing but capital letters.
constexpr bool IsSameName(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, Lower, Lower);
}

}  // namespace engine
