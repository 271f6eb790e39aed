#pragma once

#include <map>
#include <string>

namespace quillmoor {

/// Tells the publisher who the player is, so that it can choose the configuration.
class QuillmoorDFFilledVariables {
 public:
  enum class SessionParameter : int { league, zephroID };
  static std::map<std::string, std::string> GetParameters();
};

}  // namespace quillmoor
