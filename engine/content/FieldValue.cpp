#include "engine/content/FieldValue.h"

#include "engine/Component.h"
#include "engine/content/TextParsing.h"

namespace engine {

namespace {

bool SetInt(const ValueType& type, void* value, std::string_view text) {
  if (type.names) {
    if (const auto number = type.names().Number(text)) return type.setInt(value, *number);
  }
  if (const auto number = ReadInt<int64_t>(text)) {
    return (!type.isUnsigned64 || *number >= 0) && type.setInt(value, *number);
  }
  const auto large = type.isUnsigned64 ? ReadInt<uint64_t>(text) : std::nullopt;
  return large && type.setInt(value, static_cast<int64_t>(*large));
}

std::string_view SetList(const ValueType& type, void* value, std::string_view text, const Theme& theme) {
  const ValueType& element = *type.element;
  const bool isOfVectors = element.kind == ValueKind::Vector2 || element.kind == ValueKind::Vector3;
  const bool hasCommas = isOfVectors || text.find(',') != std::string_view::npos;
  const auto items = hasCommas && !Trimmed(text).empty() ? SplitAt(text, ',') : SplitWords(text);
  type.clear(value);
  for (const std::string_view item : items) {
    void* place = type.append(value);
    if (!place) return "fewer items";
    if (const std::string_view need = SetFromText(element, place, item, theme); !need.empty()) {
      type.clear(value);
      return need;
    }
  }
  return {};
}
}  // namespace

std::string_view SetFromText(const ValueType& type, void* value, std::string_view text, const Theme& theme) {
  switch (type.kind) {
    case ValueKind::Bool: {
      const auto flag = ReadFlag(text);
      if (!flag) return "true or false";
      *static_cast<bool*>(value) = *flag;
      return {};
    }
    case ValueKind::Int:
      return SetInt(type, value, text) ? "" : "a whole number in its range";
    case ValueKind::Float: {
      const auto number = ReadNumber(text);
      if (!number) return "a number";
      type.setFloat(value, *number);
      return {};
    }
    case ValueKind::Text:
      *static_cast<std::string*>(value) = text;
      return {};
    case ValueKind::Vector2: {
      const auto numbers = ReadNumbers(text);
      if (!numbers || numbers->size() != 2) return "two numbers";
      *static_cast<Vector2*>(value) = {(*numbers)[0], (*numbers)[1]};
      return {};
    }
    case ValueKind::Vector3: {
      const auto numbers = ReadNumbers(text);
      if (!numbers || numbers->size() != 3) return "three numbers";
      *static_cast<Vector3*>(value) = {(*numbers)[0], (*numbers)[1], (*numbers)[2]};
      return {};
    }
    case ValueKind::Colour: {
      const auto colour = theme.ReadColour(text);
      if (!colour) return "a colour of the theme or #RRGGBB";
      *static_cast<Colour*>(value) = *colour;
      return {};
    }
    case ValueKind::List:
      return SetList(type, value, text, theme);
    case ValueKind::Other:
      return type.fromText(value, text) ? "" : "another value";
    case ValueKind::Map:
    case ValueKind::Record:
    case ValueKind::Reference:
      return "a value from code";
  }
  return {};
}

std::pair<const ValueType*, void*> FindField(Component& component, std::string_view path) {
  const FieldList* fields = &component.ClassOf().fields;
  void* owner = dynamic_cast<void*>(&component);
  while (true) {
    const size_t dot = path.find('.');
    const auto [type, place] = fields->Find(owner, path.substr(0, dot));
    if (!type || dot == std::string_view::npos) return {type, place};
    if (type->kind != ValueKind::Record) return {};
    fields = &type->fields();
    owner = place;
    path.remove_prefix(dot + 1);
  }
}

}  // namespace engine
