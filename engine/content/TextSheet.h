#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Mistakes.h"

namespace engine {

/// All texts of the game, joined from the files in content/texts. One file a feature, so that many people can
/// write at the same time:
///
///     Lives.Title
///       EN Lives
///       DE Leben
///
/// "\n" breaks a line, and "#" begins a remark.
class TextSheet {
 public:
  static constexpr std::array<std::string_view, 12> kLanguages = {"EN", "FR", "JA", "ZH-CN", "ZH-TW", "KO",
                                                                  "ID", "DE", "ES", "IT",    "PT",    "RU"};
  /// The number of languages when there is none with this code.
  static size_t IndexOf(std::string_view language);

  struct Entry {
    std::array<std::string, kLanguages.size()> texts;
    ContentPlace place;
  };

  /// The chosen version.
  static TextSheet ReadAll();
  /// Folders with other wordings stand beside "texts", such as "texts-summer". What one leaves out is in
  /// "texts", which comes first.
  static std::vector<std::string> Versions();
  static void Choose(std::string version);
  static const std::string& Chosen();

  /// Null when there is no such key.
  const Entry* Find(std::string_view key) const;
  std::vector<std::string_view> Keys() const;
  const std::map<std::string, Entry, std::less<>>& Entries() const { return _entries; }
  /// Reports keys without a text in each language, and marks that only some languages have.
  void Check() const;

 private:
  void ReadFolder(const std::string& folder);
  void ReadFile(const std::string& address);
  Entry* AddKey(std::string_view key, ContentPlace place);
  static void ReadText(std::string_view line, ContentPlace place, Entry* entry);
  std::map<std::string, Entry, std::less<>> _entries;
};

}  // namespace engine
