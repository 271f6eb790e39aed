#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A label that tells how long the season still goes.
class UISeasonPassTimer : public engine::Component {
  WIRED
 protected:
  void OnEnable() override { StartRoutine(CountDown()); }

 private:
  engine::Routine CountDown();
};

}  // namespace quillmoor
