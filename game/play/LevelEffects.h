#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Levels that count for a mode of their own look it: each template with the mode's label stands before the
/// camera while such a level is played.
class LevelEffects : public engine::Component {
  WIRED
 protected:
  void Awake() override;

 private:
  void Show();
};

}  // namespace quillmoor
