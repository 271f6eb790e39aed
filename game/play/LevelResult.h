#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The window at the end of a level: a won one leads to the next, a lost one to another try.
class LevelResult : public engine::Component {
  WIRED
 public:
  static void Show(bool won);
  void Next();
  void Retry();

 private:
  bool _isUsed = false;
};

}  // namespace quillmoor
