#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// A truth value in a saved list. (A list of bool has no places that a reader could fill.)
struct Flag {
  bool isOn = false;

  Flag() = default;
  Flag(bool value) : isOn(value) {}
  operator bool() const { return isOn; }
};

}  // namespace quillmoor

namespace engine {

template <>
struct TypeOf<quillmoor::Flag> {
  static ValueType Make() { return {.kind = ValueKind::Bool}; }
};

}  // namespace engine
