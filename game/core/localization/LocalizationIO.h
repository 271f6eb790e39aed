#pragma once

#include <string>
#include <vector>

namespace quillmoor {

/// Chooses between several versions of the game's texts, by their folders: "texts", "texts-summer".
class LocalizationIO {
 public:
  static std::vector<std::string> GetSheetNames();
  /// Returns -1 if there is no such sheet.
  static int SheetIndexOf(const std::string& name);
  /// Uses the sheet until the game ends. An index without a sheet changes nothing.
  static void SelectSheet(int index);
};

}  // namespace quillmoor
