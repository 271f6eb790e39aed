#include "game/events/gemhunt/Gem.h"

#include <charconv>

#include "engine/EnumNames.h"

namespace quillmoor {

GridPosition Gem::GetSize(Definition definition) {
  const std::string_view name = engine::NameOf(definition);
  GridPosition size;
  const char* const end = name.data() + name.size();
  const auto width = std::from_chars(name.data() + name.find('_') + 1, end, size.x);
  std::from_chars(width.ptr + 1, end, size.y);
  return size;
}

}  // namespace quillmoor
