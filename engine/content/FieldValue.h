#pragma once

#include <string_view>

#include "engine/Fields.h"
#include "engine/content/Theme.h"

namespace engine {

/// Puts a value of a content file into a field. When the text does not suit the field, says what it needs,
/// such as "a number", and leaves the field alone. The items of a list are divided by commas or, without any,
/// by spaces. Enumerations are written as numbers.
std::string_view SetFromText(const ValueType& type, void* value, std::string_view text, const Theme& theme);

/// The field of a component by its name; `_sound.volume` is one of a record inside. Nulls when there is none.
std::pair<const ValueType*, void*> FindField(Component& component, std::string_view path);

}  // namespace engine
