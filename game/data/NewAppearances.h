#pragma once

#include <string>

namespace quillmoor {

/// The names of skins and hats that the player has received but not tried on yet.
class NewAppearances {
 public:
  static bool Has(const std::string& name);
  static void Add(const std::string& name);
  static void Remove(const std::string& name);
};

}  // namespace quillmoor
