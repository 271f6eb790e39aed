#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Scene.h"

namespace engine {

/// A kind of object that templates write with a small letter, such as `row` or `label`: what it consists of.
struct ElementKind {
  std::string_view name;
  void (*make)(SceneObject& object);
};

/// An attribute that objects of templates can have, such as `width` or `text`.
struct ElementAttribute {
  std::string_view name;
  /// Says what is wrong with the value, or nothing. Messages put the attribute's name before it and a full
  /// stop behind it: `wants a number, not "12px"`. The object has all its components by then.
  std::string (*set)(SceneObject& object, std::string_view value);
  /// Its value names an operation, as in `click="BuyLives"`; the checker looks for it.
  bool isOperation = false;
};

/// The built-in kinds and attributes. The folders that bring them register them before main() starts:
/// `static const bool isKnown = Elements::Add(ElementKind{"row", &MakeRow});`
class Elements {
 public:
  static bool Add(ElementKind kind);
  static bool Add(ElementAttribute attribute);
  static const ElementKind* FindKind(std::string_view name);
  static const ElementAttribute* FindAttribute(std::string_view name);
  static std::vector<std::string_view> KindNames();
  static std::vector<std::string_view> AttributeNames();
};

}  // namespace engine
