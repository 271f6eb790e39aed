#include "game/core/localization/LocalizationLanguageCode.h"

#include <unicode/locid.h>

#include <algorithm>
#include <map>

#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/content/Texts.h"
#include "engine/time/Device.h"

namespace quillmoor {

using namespace engine;

namespace {

std::string_view ChineseOf(const icu::Locale& locale) {
  constexpr std::string_view kTraditional = "ZH-TW", kSimplified = "ZH-CN";
  const std::string_view script = locale.getScript(), country = locale.getCountry();
  if (!script.empty()) return script == "Hant" ? kTraditional : kSimplified;
  const bool isTraditional = country == "TW" || country == "HK" || country == "MO";
  return isTraditional ? kTraditional : kSimplified;
}

}  // namespace

std::string_view LocalizationLanguageCode::SystemLanguageToLanguageCode() {
  // Old phones still write "iw" for Hebrew and "in" for Indonesian.
  static const std::map<std::string_view, std::string_view> kCodes = {
      {"ar", "AR"}, {"fr", "FR"}, {"de", "DE"}, {"he", "HE"}, {"iw", "HE"}, {"id", "ID"}, {"in", "ID"},
      {"it", "IT"}, {"ja", "JA"}, {"ko", "KO"}, {"pt", "PT"}, {"ru", "RU"}, {"es", "ES"}, {"th", "TH"}};
  const icu::Locale locale(Device::Locale().c_str());
  const std::string_view language = locale.getLanguage();
  if (language == "zh") return ChineseOf(locale);
  const auto code = kCodes.find(language);
  return code == kCodes.end() ? englishLanguageCode : code->second;
}

std::string LocalizationLanguageCode::GetLanguageCode() {
  const std::string code(SystemLanguageToLanguageCode());
  const std::vector<std::string> known = Texts::Languages();
  if (std::ranges::find(known, code) != known.end()) return code;
  Log::Information(
      Format("{} is not defined in the localization registry. Switching to English as default.", code));
  return std::string(englishLanguageCode);
}

}  // namespace quillmoor
