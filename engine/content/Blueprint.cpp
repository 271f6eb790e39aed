#include "engine/content/Blueprint.h"

#include "engine/Format.h"

namespace engine {

void WrittenValue::Report(std::string_view mistake) const {
  Mistakes::Report(
      place, from.file ? Format("{} The value comes from {}.", mistake, from.Text()) : std::string(mistake));
}

std::string_view Blueprint::ThemeAt(size_t object) const {
  for (auto at = static_cast<ptrdiff_t>(object); at >= 0; at = objects[static_cast<size_t>(at)].parent) {
    const std::string& theme = objects[static_cast<size_t>(at)].theme;
    if (!theme.empty()) return theme;
  }
  return {};
}

}  // namespace engine
