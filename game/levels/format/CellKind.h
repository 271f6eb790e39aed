#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quillmoor {

/// What a designer can put into a cell, and what has to be said about it. Its template is "GridSpot" and the
/// name; many rules look for parts of a name, so a new one must not contain another by accident.
struct CellKind {
  enum class Colours { None, One, OneEach };

  std::string_view name;
  int leastCount = 0, mostCount = 0;  // both 0: it takes no count
  /// Of the blocks inside. OneEach is a list as long as the count.
  Colours colours = Colours::None;

  /// Null for an unknown name.
  static const CellKind* Named(std::string_view name);
  /// The kind that a sign stands for without a legend; empty for all other signs.
  static std::string OfSign(char sign);
  static std::vector<std::string_view> Names();
};

}  // namespace quillmoor
