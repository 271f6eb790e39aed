#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Opens every file of the content and tells all that is wrong with it, each with file and line.
class ContentCheck {
 public:
  /// Looks at files whose outermost element has this name, such as "clip".
  using FileCheck = void (*)(const std::string& address);
  static bool AddFor(std::string_view element, FileCheck check);
  /// Looks at a screen that stands, such as whether its texts fit. `address` is the template's.
  static bool AddWhole(void (*check)());

  /// Nothing when all is well.
  static std::vector<std::string> Run();
};

}  // namespace engine
