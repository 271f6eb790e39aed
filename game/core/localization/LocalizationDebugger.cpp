#include "game/core/localization/LocalizationDebugger.h"

#include "engine/ui/InputField.h"
#include "game/core/localization/Localization.h"

namespace quillmoor {

using namespace engine;

void LocalizationDebugger::Build(services::DebugScreen& screen) {
  screen.AddLabel([] { return "Current language: " + Localization::LanguageCode(); });
  screen.AddButton("Next language", [this] { ShowNextLanguage(); });
  screen.AddButton("Longest texts", &ShowLongestTexts);
  screen.AddButton("Use the phone's language", [] {
    Texts::ShowLongest(false);
    Localization::ForceLanguage("");
    Localization::ResetLanguage();
  });
}

void LocalizationDebugger::PressKey(int key) {
  if (InputField::WantsKeyboard()) return;
  if (key == 'l') ShowNextLanguage();
  if (key == 'o') ShowLongestTexts();
}

void LocalizationDebugger::ShowNextLanguage() {
  Texts::ShowLongest(false);
  const std::vector<std::string> codes = Localization::LanguageCodes();
  Localization::ForceLanguage(codes[_next++ % codes.size()]);
}

void LocalizationDebugger::ShowLongestTexts() {
  Texts::ShowLongest(true);
}

}  // namespace quillmoor
