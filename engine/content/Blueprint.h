#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Fields.h"
#include "engine/content/Element.h"
#include "engine/content/Mistakes.h"

namespace engine {

/// A value as a designer wrote it. One that was passed into a template knows both places.
struct WrittenValue {
  std::string text;
  ContentPlace place;
  ContentPlace from;

  void Report(std::string_view mistake) const;
};

/// A template after all that it uses has been put in: what to make, to set and to wire, ready for quick
/// copies. An object stands before everything below it, which ends before the place `end`.
struct Blueprint {
  struct Attribute {
    const ElementAttribute* type;
    WrittenValue value;
  };
  struct FieldValue {
    std::string field;
    std::string text;
  };
  struct Wire {
    std::string field;
    std::vector<size_t> objects;
    ContentPlace place;
  };
  struct Part {
    const ComponentClass* type;
    std::vector<FieldValue> values;
    std::vector<Wire> wires;
  };
  struct Object {
    std::string name;
    const ElementKind* kind = nullptr;  // none: a plain object
    ptrdiff_t parent = -1;
    size_t end = 0;
    bool isActive = true;
    std::string theme;
    ContentPlace place;
    std::vector<Attribute> attributes;
    std::vector<Part> parts;
  };
  std::vector<Object> objects;
  /// A whole screen or scene: nothing above it answers its clicks.
  bool isWhole = false;

  /// The theme in whose branch an object stands.
  std::string_view ThemeAt(size_t object) const;
};

}  // namespace engine
