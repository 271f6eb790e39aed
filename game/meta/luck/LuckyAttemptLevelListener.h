#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: counts played and lost levels towards a lucky attempt.
class LuckyAttemptLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnPreparing(const LevelFacts& level) override;
  void OnReported(const LevelFacts& level) override;

 protected:
  void Awake() override;
};

}  // namespace quillmoor
