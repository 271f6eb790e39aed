#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>

namespace engine {

std::string_view TextLayout::LinkAt(Vector2 place) const {
  for (const Link& link : links) {
    if (link.area.Contains(place)) return link.id;
  }
  return {};
}

TextLayout::Caret TextLayout::CaretAt(Vector2 place) const {
  if (carets.empty()) return {};
  const auto distance = [&](const Caret& caret) {
    const float line =
        lines.empty() ? 0 : std::abs(lines[caret.line].baseline + CapitalMiddle * size - place.y);
    return std::pair(std::round(line), std::abs(caret.x - place.x));
  };
  return *std::min_element(carets.begin(), carets.end(),
                           [&](const Caret& a, const Caret& b) { return distance(a) < distance(b); });
}

TextLayout::Caret TextLayout::CaretBefore(size_t offset) const {
  const auto found =
      std::find_if(carets.begin(), carets.end(), [&](const Caret& c) { return c.offset >= offset; });
  if (found != carets.end()) return *found;
  return carets.empty() ? Caret{} : carets.back();
}

}  // namespace engine
