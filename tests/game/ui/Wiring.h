#pragma once

#include "engine/Component.h"

namespace quillmoor {

/// Sets a field of a component, as a template would.
template <class V>
void Set(V& component, const char* field, auto value) {
  auto [type, place] = V::Class().fields.Find(&component, field);
  ASSERT_TRUE(place) << field;
  *static_cast<decltype(value)*>(place) = value;
}

/// Returns the value of a component's field, such as one that a template has set.
template <class T, class V>
const T& Get(V& component, const char* field) {
  return *static_cast<const T*>(V::Class().fields.Find(&component, field).second);
}

}  // namespace quillmoor
