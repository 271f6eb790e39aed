#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Lost levels bring a lucky attempt nearer.
class LuckyLevels : public LevelListener {
  WIRED
 public:
  void OnPreparing(const LevelFacts& level) override;
  void OnReported(const LevelFacts& level) override;

 protected:
  void Awake() override;
};

}  // namespace quillmoor
