#include "engine/content/Texts.h"

#include "engine/content/Catalogue.h"
#include "engine/content/TextSheet.h"

namespace engine {

namespace {

std::string& CurrentLanguage() {
  static std::string language = "EN";
  return language;
}

const TextSheet& Sheet() {
  static TextSheet sheet;
  static uint32_t version = UINT32_MAX;
  if (version != Catalogue::Version()) {
    version = Catalogue::Version();
    sheet = TextSheet::ReadAll();
  }
  return sheet;
}

}  // namespace

const std::string& Texts::Get(std::string_view key) {
  static const std::string none;
  const TextSheet::Entry* entry = Sheet().Find(key);
  if (!entry) {
    Mistakes::Report({}, UnknownName("text", key, Sheet().Keys()));
    return none;
  }
  const std::string& text = entry->texts[TextSheet::IndexOf(CurrentLanguage())];
  return text.empty() ? entry->texts[0] : text;  // better English than nothing
}

bool Texts::Has(std::string_view key) {
  return Sheet().Find(key);
}

std::vector<std::string_view> Texts::Keys() {
  return Sheet().Keys();
}

void Texts::SetLanguage(std::string_view code) {
  const bool isKnown = TextSheet::IndexOf(code) < TextSheet::kLanguages.size();
  const std::string_view chosen = isKnown ? code : TextSheet::kLanguages[0];
  if (chosen == CurrentLanguage()) return;
  CurrentLanguage() = chosen;
  OnLanguageChanged()();
}

const std::string& Texts::Language() {
  return CurrentLanguage();
}

std::vector<std::string> Texts::Languages() {
  return {TextSheet::kLanguages.begin(), TextSheet::kLanguages.end()};
}

Event<>& Texts::OnLanguageChanged() {
  static Event<> event;
  return event;
}

}  // namespace engine
