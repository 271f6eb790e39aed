#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: levels of the main progression change the win streak.
class WandLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnPreparing(const LevelFacts& level) override;
  void OnStarted(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
  void OnReported(const LevelFacts& level) override;

 protected:
  void Start() override;

 private:
  engine::Task<> LoadStreak();
  void OnSynced();
};

}  // namespace quillmoor
