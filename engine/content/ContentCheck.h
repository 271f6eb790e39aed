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
  /// Looks at what no single file tells.
  static bool AddWhole(void (*check)());

  /// Nothing when all is well. Several programs may share the work: this one does `share`, from 0.
  static std::vector<std::string> Run(size_t share = 0, size_t shares = 1);
};

}  // namespace engine
