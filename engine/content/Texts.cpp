#include "engine/content/Texts.h"

#include <algorithm>
#include <utility>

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
  static std::string chosen;
  if (version != Catalogue::Version() || chosen != TextSheet::Chosen()) {
    version = Catalogue::Version();
    chosen = TextSheet::Chosen();
    sheet = TextSheet::ReadAll();
  }
  return sheet;
}

bool& IsLongestShown() {
  static bool isShown = false;
  return isShown;
}

/// Estimates the width of a text without a font.
int WidthOf(std::string_view text) {
  constexpr std::string_view kNarrow = "Iil", kWide = "MWmw";
  int width = 0;
  for (const char letter : text) {
    const auto byte = static_cast<uint8_t>(letter);
    const bool isInsideLetter = (byte & 0xC0) == 0x80, isAsian = byte >= 0xE3;
    if (isInsideLetter) continue;
    width += isAsian                                ? 3
             : kNarrow.find(letter) != kNarrow.npos ? 1
             : kWide.find(letter) != kWide.npos     ? 4
                                                    : 2;
  }
  return width;
}

}  // namespace

const std::string& Texts::Get(std::string_view key) {
  return GetIn(CurrentLanguage(), key);
}

const std::string& Texts::GetIn(std::string_view language, std::string_view key) {
  static const std::string none;
  const TextSheet::Entry* entry = Sheet().Find(key);
  if (!entry) {
    Mistakes::Report({}, UnknownName("text", key, Sheet().Keys()));
    return none;
  }
  if (IsLongestShown()) return *std::ranges::max_element(entry->texts, {}, &WidthOf);
  const size_t column = TextSheet::IndexOf(language);
  const bool isMissing = column == entry->texts.size() || entry->texts[column].empty();
  return entry->texts[isMissing ? 0 : column];  // better English than nothing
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

void Texts::ShowLongest(bool isOn) {
  if (std::exchange(IsLongestShown(), isOn) != isOn) OnLanguageChanged()();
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
