#pragma once

#include "services/publisher/DebugPanel.h"

namespace quillmoor {

/// Debug section that switches languages, or shows each text in its longest translation, to check the layout.
class LocalizationDebugger : public services::DebugSection {
 public:
  std::string Title() const override { return "Language"; }
  int Order() const override { return 20; }
  bool IsBuiltEachTime() const override { return true; }
  void Build(services::DebugScreen& screen) override;
  /// L shows the next language and O the longest texts, unless the developer is typing in an input field.
  void PressKey(int key);

 private:
  void ShowNextLanguage();
  static void ShowLongestTexts();
  size_t _next = 0;
};

}  // namespace quillmoor
