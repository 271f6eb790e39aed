#include "game/core/localization/LocalizationDebugger.h"

#include "engine/ui/InputField.h"
#include "game/core/localization/Localization.h"

namespace quillmoor {

using namespace engine;

void LocalizationDebugger::Build(services::DebugScreen& screen) {
  services::DebugControl& current =
      screen.AddLabel([] { return "Current language: " + Localization::LanguageCode(); });
  const auto add = [&](const char* label, const std::function<void()>& choose) {
    screen.AddButton(label, [&current, choose] {
      choose();
      current.Refresh();
    });
  };
  add("Next language", [this] { ShowNextLanguage(); });
  add("Longest texts", &ShowLongestTexts);
  add("Use the phone's language", [] {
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
