#include "engine/Format.h"

namespace engine {

std::string ReplacePlaceholders(std::string_view pattern, std::span<const std::string> values) {
  std::string result;
  size_t next = 0;
  while (!pattern.empty()) {
    const size_t open = pattern.find('{');
    result += pattern.substr(0, open);
    if (open == std::string_view::npos) break;
    pattern.remove_prefix(open);
    const size_t close = pattern.find('}');
    size_t index = values.size();
    if (close == 1) {
      index = next++;
    } else if (close != std::string_view::npos) {
      const char* end = pattern.data() + close;
      if (std::from_chars(pattern.data() + 1, end, index).ptr != end) index = values.size();
    }
    const bool isPlaceholder = index < values.size();
    result += isPlaceholder ? std::string_view(values[index]) : pattern.substr(0, 1);
    pattern.remove_prefix(isPlaceholder ? close + 1 : 1);
  }
  return result;
}

}  // namespace engine
