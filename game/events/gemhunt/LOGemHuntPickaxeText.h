#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Label with the number of the player's pickaxes. Plays a short animation whenever the number changes.
class LOGemHuntPickaxeText : public engine::Component {
  REFLECTED
 protected:
  void Update() override;

 private:
  int _shown = -1;
};

}  // namespace quillmoor
