#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Lets the opponent of the bomb race push the bomb while the menu is open: checks at regular intervals
/// whether enough time has passed.
class LOBombRaceAutoSim : public engine::Component {
  REFLECTED
 protected:
  void Start() override;

 private:
  engine::Task<> KeepPushing();

  float attemptCooldown = 90;  // seconds
};

}  // namespace quillmoor
