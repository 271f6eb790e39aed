#pragma once

#include <string>
#include <string_view>

namespace quillmoor {

/// Which of the game's languages suits the language of the player's phone.
class LocalizationLanguageCode {
 public:
  static constexpr std::string_view englishLanguageCode = "EN";
  static constexpr std::string_view hebrewLanguageCode = "HE";

  /// Also gives languages that the game does not speak yet. What nobody planned for is English.
  static std::string_view SystemLanguageToLanguageCode();
  /// The same, but English, and a line in the log, for what the game does not speak.
  static std::string GetLanguageCode();
};

}  // namespace quillmoor
