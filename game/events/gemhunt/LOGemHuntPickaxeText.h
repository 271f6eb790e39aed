#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A label with the player's pickaxes. It pops whenever there are more or fewer.
class LOGemHuntPickaxeText : public engine::Component {
  REFLECTED
 protected:
  void Update() override;

 private:
  int _shown = -1;
};

}  // namespace quillmoor
