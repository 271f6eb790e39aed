#include "game/core/text/LanguageUtils.h"

#include <array>
#include <stdexcept>

#include "engine/Format.h"
#include "engine/Names.h"

namespace quillmoor {

namespace {

constexpr std::array<std::string_view, 13> kCodes = {"",   "EN", "FR", "JA", "ZH-CN", "ZH-TW", "KO",
                                                     "ID", "DE", "ES", "IT", "PT",    "RU"};

}  // namespace

std::string LanguageUtils::NameToCode(LanguageName name) {
  const auto number = static_cast<size_t>(name);
  if (number < kCodes.size()) return std::string(kCodes[number]);
  throw std::invalid_argument(engine::Format("No code found for language \"{}\".", static_cast<int>(name)));
}

LanguageUtils::LanguageName LanguageUtils::CodeToName(std::string_view code) {
  for (const std::string_view simplified : {"ZH", "ZH-CH", "ZHCH"}) {
    if (engine::IsSameName(code, simplified)) return LanguageName::Chinese_Simplified;
  }
  if (engine::IsSameName(code, "ZHTW")) return LanguageName::Chinese_Traditional;
  for (size_t i = 0; i < kCodes.size(); ++i) {
    if (engine::IsSameName(code, kCodes[i])) return static_cast<LanguageName>(i);
  }
  return LanguageName::None;
}

}  // namespace quillmoor
