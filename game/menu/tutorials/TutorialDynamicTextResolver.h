#pragma once

#include <string>

namespace quillmoor {

/// Tells what a mark in a lesson's text stands for at this moment.
class TutorialDynamicTextResolver {
 public:
  /// Empty, with a line in the log, for a key that it does not know.
  static std::string Resolve(const std::string& key);
};

}  // namespace quillmoor
