#pragma once

#include "engine/ui/Button.h"

namespace engine {

/// Gives every button its sound when it is clicked.
class ButtonSounds : public Component {
  REFLECTED
 protected:
  void Awake() override;
};

}  // namespace engine
