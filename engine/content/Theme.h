#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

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
  bool isFaceEmpty = true;  // only sets the edge colour for the texts on it
};

/// Colours, text styles and looks by name, joined from all files in content/themes. An event's theme holds
/// only what differs from the common one; a colour that it changes also changes in the looks that it takes
/// over.
class Theme {
 public:
  /// The theme of that name, or the common one (""); a missing one is logged and answered by the common one.
  /// It stays for the whole run.
  static const Theme& Named(std::string_view name);
  static bool Has(std::string_view name);
  static std::vector<std::string_view> Names();

  /// Null when neither this theme nor the common one has it.
  const Colour* FindColour(std::string_view name) const;
  const TextLook* FindText(std::string_view name) const;
  const Look* FindLook(std::string_view name) const;
  /// A colour as content files write it: a name, "#RRGGBB" or "#RRGGBBAA".
  std::optional<Colour> ReadColour(std::string_view text) const;

  /// For suggestions.
  std::vector<std::string_view> ColourNames() const;
  std::vector<std::string_view> TextNames() const;
  std::vector<std::string_view> LookNames() const;

 private:
  friend class ThemeReader;
  std::map<std::string, Colour, std::less<>> _colours;
  std::map<std::string, TextLook, std::less<>> _texts;
  std::map<std::string, Look, std::less<>> _looks;
};

}  // namespace engine
