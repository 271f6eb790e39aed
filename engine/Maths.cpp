#include "engine/Maths.h"

#include <charconv>

namespace engine {

std::optional<Colour> Colour::FromHtml(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
  float parts[4] = {0, 0, 0, 1};
  for (size_t i = 0; i * 2 + 1 < text.size(); ++i) {
    unsigned value = 0;
    const char* start = text.data() + 1 + i * 2;
    if (std::from_chars(start, start + 2, value, 16).ptr != start + 2) return std::nullopt;
    parts[i] = static_cast<float>(value) / 255.0f;
  }
  return Colour{parts[0], parts[1], parts[2], parts[3]};
}

}  // namespace engine
