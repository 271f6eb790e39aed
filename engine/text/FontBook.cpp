#include "engine/text/FontBook.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Format.h"
#include "engine/Log.h"

namespace engine {

FontBook::FontBook(const std::filesystem::path& folder) {
  const auto file = folder / "fonts.json";
  try {
    Read(file);
  } catch (const std::exception& failure) {
    Log::Error(Format("{}: {}", file.string(), failure.what()));
  }
}

void FontBook::Read(const std::filesystem::path& file) {
  std::ifstream stream(file);
  if (!stream) throw std::runtime_error("the file cannot be opened, so no text can be shown");
  const auto json = nlohmann::json::parse(stream);

  for (const auto& [name, font] : json.at("fonts").items()) {
    _names[name] = uint16_t(_fonts.size());
    _fonts.push_back(std::make_unique<Font>(Font::Source{
        .file = file.parent_path() / font.at("file").get<std::string>(),
        .face = font.value("face", 0),
        .size = font.value("size", 1.0f),
        .rise = font.value("rise", 0.0f),
        .isOptional = font.value("optional", false),
    }));
  }
  for (const auto& [use, languages] : json.at("chains").items()) {
    for (const auto& [language, fonts] : languages.items()) {
      Set(use, language, fonts.get<std::vector<std::string>>());
    }
  }
}

void FontBook::Set(const std::string& use, const std::string& language,
                   const std::vector<std::string>& fonts) {
  Chain chain;
  for (const auto& font : fonts) {
    const auto found = _names.find(font);
    if (found != _names.end()) {
      chain.push_back(found->second);
    } else {
      Log::Error(Format("The font chain \"{}\" for the language \"{}\" names the unknown font \"{}\".", use,
                        language, font));
    }
  }
  _chains[use][language] = std::move(chain);
}

const FontBook::Chain& FontBook::Find(const std::string& use, std::string_view language) const {
  static const Chain None;
  const auto languages = _chains.find(use);
  if (languages == _chains.end()) return None;
  for (const auto name : {language, language.substr(0, language.find_first_of("-_")), std::string_view()}) {
    const auto chain = languages->second.find(name);
    if (chain != languages->second.end()) return chain->second;
  }
  return None;
}

}  // namespace engine
