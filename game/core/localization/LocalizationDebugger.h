#pragma once

#include "services/publisher/DebugPanel.h"

namespace quillmoor {

/// Lets a developer walk through the languages and see each text at its longest, to check the screens.
class LocalizationDebugger : public services::DebugSection {
 public:
  std::string Title() const override { return "Language"; }
  int Order() const override { return 20; }
  void Build(services::DebugScreen& screen) override;
  /// L shows the next language and O the longest texts, while no text is typed.
  void PressKey(int key);

 private:
  void ShowNextLanguage();
  static void ShowLongestTexts();
  size_t _next = 0;
};

}  // namespace quillmoor
