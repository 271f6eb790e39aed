#include "game/data/config/RemoteConfig.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace quillmoor {

std::string RemoteConfig::NameOf(const std::type_info& type) {
  const std::unique_ptr<char, decltype(&std::free)> readable(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  const std::string name = readable ? readable.get() : type.name();
  return name.substr(name.rfind(':') + 1);
}

}  // namespace quillmoor
