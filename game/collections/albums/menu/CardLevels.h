#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Won levels bring packs of cards, wherever they are won.
class CardLevels : public LevelListener {
  WIRED
 public:
  void OnReported(const LevelFacts& level) override;
};

}  // namespace quillmoor
