#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The window at the end of a level: a won one leads to the next, a lost one to another try.
class LevelResult : public engine::Component {
  WIRED
 public:
  /// Gives the player what was won, then shows it.
  static void Show(bool won);
  void Next();
  void Retry();

 private:
  static void Reward();
  bool _isUsed = false;
};

}  // namespace quillmoor
