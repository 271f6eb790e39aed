#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events that adds coins to the piggy bank after each win, except in the calendar. The
/// result screen shows this later.
class PiggyBankLevelListener : public LevelListener {
  REFLECTED
 public:
  /// Returns the number of coins in the bank before the last won level.
  static int ContentBefore() { return _contentBefore; }

  void OnWon(const LevelFacts& level) override;

 private:
  static inline int _contentBefore = 0;
};

}  // namespace quillmoor
