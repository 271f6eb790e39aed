#pragma once

#include <string>
#include <vector>

namespace quillmoor {

/// Chooses between several versions of the game's texts, by their folders: "texts", "texts-summer".
class LocalizationIO {
 public:
  static std::vector<std::string> GetSheetNames();
  /// -1 when there is none.
  static int SheetIndexOf(const std::string& name);
  /// For this run. Without such a sheet nothing changes.
  static void SelectSheet(int index);
};

}  // namespace quillmoor
