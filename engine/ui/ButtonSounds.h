#pragma once

#include "engine/ui/Button.h"

namespace engine {

/// Plays the sound of each button that is clicked.
class ButtonSounds : public Component {
  REFLECTED
 protected:
  void Awake() override;
};

}  // namespace engine
