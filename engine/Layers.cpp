#include "engine/Layers.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Format.h"
#include "engine/Log.h"

namespace engine {

LayerMask LayerBit(std::string_view name) {
  static std::vector<std::string> names{""};
  const auto known = std::ranges::find(names, name);
  if (known != names.end()) return 1u << (known - names.begin());
  if (names.size() == 32) {
    Log::Error(Format("There are more than 32 layers; \"{}\" is treated as the first one.", name));
    return 1;
  }
  names.emplace_back(name);
  return 1u << (names.size() - 1);
}

}  // namespace engine
