#include "engine/ui/ButtonSounds.h"

#include "engine/sound/SoundDevice.h"

namespace engine {

COMPONENT(ButtonSounds, Component)

void ButtonSounds::Awake() {
  Button::OnAnyClick().Add({*this, [](Button& button) {
                              if (!button.Sound().empty())
                                SoundDevice::Current()->Play("sounds/" + button.Sound());
                            }});
}

}  // namespace engine
