#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Level listener that adds tickets for ordinary levels and stars for arena levels.
class ArenaLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnStageWon(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;

 protected:
  void Awake() override;
};

}  // namespace quillmoor
