#pragma once

#include <any>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/Scene.h"

namespace quillmoor {

/// Named parameters for a popup, with values of any type.
class PopupParameters {
 public:
  template <class T>
  PopupParameters& Set(std::string key, T value) {
    if constexpr (std::is_convertible_v<T, std::string> && !std::is_same_v<T, std::string>) {
      return Set(std::move(key), std::string(std::move(value)));
    } else {
      _values.insert_or_assign(std::move(key), Value{std::any(std::move(value)), &AreEqual<T>});
      return *this;
    }
  }
  size_t Count() const { return _values.size(); }

  /// Returns null if there is no such parameter. Throws if it has another type.
  template <class T>
  const T* Find(std::string_view key) const {
    const auto found = _values.find(key);
    if (found == _values.end()) return nullptr;
    if (const T* value = std::any_cast<T>(&found->second.value)) return value;
    throw std::invalid_argument(engine::Format("The popup's parameter \"{}\" has another type.", key));
  }

  /// Compares strings by content and callbacks by owner and method. Copies of values that cannot be compared
  /// count as different.
  bool operator==(const PopupParameters& other) const {
    if (Count() != other.Count()) return false;
    for (const auto& [key, value] : _values) {
      const auto found = other._values.find(key);
      if (found == other._values.end() || !value.areEqual(value.value, found->second.value)) return false;
    }
    return true;
  }

 private:
  struct Value {
    std::any value;
    bool (*areEqual)(const std::any& a, const std::any& b);
  };
  template <class T>
  static bool AreEqual(const std::any& a, const std::any& b) {
    const T* first = std::any_cast<T>(&a);
    const T* second = std::any_cast<T>(&b);
    if constexpr (requires(const T& value) { static_cast<bool>(value == value); }) {
      return first && second && *first == *second;
    } else {
      return first == second;
    }
  }
  std::map<std::string, Value, std::less<>> _values;
};

}  // namespace quillmoor
