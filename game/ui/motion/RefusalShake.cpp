#include "game/ui/motion/RefusalShake.h"

#include "engine/sound/SoundDevice.h"

namespace quillmoor {

using namespace engine;

void RefusalShake::Show(SceneObject& object) {
  SoundDevice::Current()->Play("sounds/refuse");
  object.Transform().PunchPosition({22, 0, 0}, 0.4f, {5, 1}).Play();
}

}  // namespace quillmoor
