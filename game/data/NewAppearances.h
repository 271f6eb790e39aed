#pragma once

#include <string>

namespace quillmoor {

/// Skins and hats that the player has got and not tried on yet, by their names.
class NewAppearances {
 public:
  static bool Has(const std::string& name);
  static void Add(const std::string& name);
  static void Remove(const std::string& name);
};

}  // namespace quillmoor
