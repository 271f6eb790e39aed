#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Each won level fills the piggy bank. The screen of the level shows it a moment later.
class PiggyLevels : public LevelListener {
  WIRED
 public:
  /// The bank's coins before the level that was won last.
  static int ContentBefore() { return _contentBefore; }

  void OnWon(const LevelFacts& level) override;

 private:
  static inline int _contentBefore = 0;
};

}  // namespace quillmoor
