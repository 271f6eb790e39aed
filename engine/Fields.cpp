#include "engine/Fields.h"

namespace engine {

std::pair<const ValueType*, void*> FieldList::Find(void* owner, std::string_view name) const {
  for (const Field& field : own) {
    if (field.name == name) return {field.type, field.find(owner)};
  }
  return base ? base->Find(toBase(owner), name) : std::pair<const ValueType*, void*>{};
}

std::vector<std::string_view> FieldList::Names() const {
  std::vector<std::string_view> names;
  if (base) names = base->Names();
  for (const Field& field : own) names.push_back(field.name);
  return names;
}

}  // namespace engine
