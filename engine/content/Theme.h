#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Maths.h"

namespace engine {

/// How a text is set: its size, colour, outline and drop. Sizes are canvas units.
struct TextLook {
  float size = 42;
  Colour top{1, 1, 1, 1}, bottom{1, 1, 1, 1};
  float outline = 0;
  Colour outlineColour{0, 0, 0, 1};
  bool isOutlineFromLook = false;  // takes the edge colour of the look it stands on
  float drop = 0;                  // the outline once more, so far below
  Colour dropColour{0, 0, 0, 0};   // without one: the outline's colour
};

/// How a window, button or card is drawn, without any picture. Light comes from above.
struct Look {
  float radius = 0;
  float edge = 0;
  Colour edgeColour{0, 0, 0, 0};
  float lip = 0;  // the thick lower edge; counts as padding
  Colour lipColour{0, 0, 0, 0};
  Colour top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
  float rim = 0;
  Colour rimColour{0, 0, 0, 0};
  float gloss = 0;
  float shadowSoftness = 0, shadowDrop = 0;
  Colour shadowColour{0, 0, 0, 0};
  bool isFaceEmpty = false;  // only sets the edge colour for the texts on it
};

/// Colours, text styles and looks by name. An event's theme holds only what differs from the common one.
class Theme {
 public:
  /// The theme of that name, or the common one (""); a missing one is logged and answered by the common one.
  static const Theme& Named(std::string_view name);

  /// Null when neither this theme nor the common one has it.
  const Colour* FindColour(std::string_view name) const;
  const TextLook* FindText(std::string_view name) const;
  const Look* FindLook(std::string_view name) const;

 private:
  friend class ThemeReader;
  const Theme* _common = nullptr;
  std::map<std::string, Colour, std::less<>> _colours;
  std::map<std::string, TextLook, std::less<>> _texts;
  std::map<std::string, Look, std::less<>> _looks;
};

}  // namespace engine
