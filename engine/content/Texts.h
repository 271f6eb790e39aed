#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Format.h"

namespace engine {

/// The texts that players read, by key and language. The sheets of all features are joined when read.
class Texts {
 public:
  /// The text of the current language. A missing key is logged and gives an empty text.
  static const std::string& Get(std::string_view key);
  /// The same in another language than the current one.
  static const std::string& GetIn(std::string_view language, std::string_view key);
  static bool Has(std::string_view key);
  /// For suggestions.
  static std::vector<std::string_view> Keys();
  /// With what belongs into its marks: `Texts::Put("Level.Title", 27)`.
  template <class... V>
  static std::string Put(std::string_view key, const V&... values) {
    return Format(Get(key), values...);
  }

  /// A code such as "DE" or "ZH-CN". An unknown one gives "EN".
  static void SetLanguage(std::string_view code);
  static const std::string& Language();
  static std::vector<std::string> Languages();
  /// Shows of every text the translation that takes most room, to see whether a screen can hold it.
  static void ShowLongest(bool isOn);
  /// Labels set their texts again.
  static Event<>& OnLanguageChanged();
};

}  // namespace engine
