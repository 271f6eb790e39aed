#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The window at the end of a level: a won one leads to the menu, the first ones
/// straight to the next; a lost one to another try, or to the menu.
class LevelResult : public engine::Component {
  WIRED
 public:
  static void Show(bool won);
  void Next();
  void Retry();
  void GoHome();

 private:
  static bool LeadsToMenu();
  bool _isUsed = false;
};

}  // namespace quillmoor
