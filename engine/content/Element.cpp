#include "engine/content/Element.h"

#include <map>

namespace engine {

namespace {
// These are filled before main() starts, so they are created on first use.
std::map<std::string_view, ElementKind>& Kinds() {
  static std::map<std::string_view, ElementKind> kinds;
  return kinds;
}
std::map<std::string_view, ElementAttribute>& Attributes() {
  static std::map<std::string_view, ElementAttribute> attributes;
  return attributes;
}
template <class T>
const T* Find(const std::map<std::string_view, T>& all, std::string_view name) {
  const auto found = all.find(name);
  return found == all.end() ? nullptr : &found->second;
}
template <class T>
std::vector<std::string_view> NamesOf(const std::map<std::string_view, T>& all) {
  std::vector<std::string_view> names;
  for (const auto& [name, item] : all) names.push_back(name);
  return names;
}
}  // namespace

bool Elements::Add(ElementKind kind) {
  return Kinds().emplace(kind.name, kind).second;
}
bool Elements::Add(ElementAttribute attribute) {
  return Attributes().emplace(attribute.name, attribute).second;
}
const ElementKind* Elements::FindKind(std::string_view name) {
  return Find(Kinds(), name);
}
const ElementAttribute* Elements::FindAttribute(std::string_view name) {
  return Find(Attributes(), name);
}
std::vector<std::string_view> Elements::KindNames() {
  return NamesOf(Kinds());
}
std::vector<std::string_view> Elements::AttributeNames() {
  return NamesOf(Attributes());
}

}  // namespace engine
