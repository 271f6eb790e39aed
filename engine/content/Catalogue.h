#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// All assets by address and by label. The table is made from the content folder; an address is looked up in it
/// and never joined to a path. "pictures/coin" is content/pictures/coin.png, whatever its ending.
class Catalogue {
 public:
  /// Where the content lies; found by itself unless told.
  static void SetFolder(std::filesystem::path folder);
  static bool Has(std::string_view address);
  /// The file of an address; none, and a line in the log, when there is no such asset.
  static std::optional<std::filesystem::path> Find(std::string_view address);
  /// In a stable order.
  static std::vector<std::string> WithLabel(std::string_view label);
  static std::vector<std::string> InFolder(std::string_view folder);
};

}  // namespace engine
