#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maths.h"

namespace engine {

/// One letter, symbol or inline picture of a set text. Code may move its corners and colour it.
struct TextCharacter {
  std::array<Vector2, 4> corners;  // of what is seen: bottom left, top left, top right, bottom right
  std::optional<std::array<Colour, 4>> colours;  // the same order; without them the label's own
  float baseline = 0;
  float left = 0, right = 0;  // the room that it takes in its line
  int line = 0;
  size_t cluster = 0;  // where in the text it begins, in bytes; letters that stand for one share it
  float boldness = 0;  // of its size

  uint32_t glyph = 0;
  uint16_t font = 0;
  float size = 0;       // type size of this character
  std::string picture;  // the name in <sprite=…>, else empty
};

struct TextLine {
  float baseline = 0;
  float left = 0, right = 0;
  size_t first = 0, count = 0;  // its characters, from left to right
};

/// A text set into a box: where each character stands. Places are canvas units from the box's bottom left
/// corner. A side without a limit is as long as the text.
struct TextLayout {
  struct Link {
    std::string id;
    Rect area;
  };
  struct Caret {
    size_t offset = 0;  // in bytes of the text
    float x = 0;
    int line = 0;
  };

  std::vector<TextCharacter> characters;
  std::vector<TextLine> lines;
  std::vector<Link> links;    // one for each line that a link touches
  std::vector<Caret> carets;  // places between characters, in the order of the text
  Vector2 box{0};
  Vector2 extent{0};   // width of the longest line, height of all
  float size = 0;      // found by fitting; style.size = size and style.least = 1 freeze it
  bool fits = true;    // false: too long even at the least size
  bool isCut = false;  // ends in "…"

  /// The id of the link at this place, or an empty text.
  std::string_view LinkAt(Vector2 place) const;
  /// The caret place nearest to a tap.
  Caret CaretAt(Vector2 place) const;
  /// The caret before the character at `offset`, or the last one.
  Caret CaretBefore(size_t offset) const;
};

}  // namespace engine
