#include "game/ui/motion/Refusal.h"

#include "engine/sound/SoundDevice.h"

namespace quillmoor {

using namespace engine;

void Refusal::Show(SceneObject& object) {
  SoundDevice::Current()->Play("sounds/refuse");
  SceneTransform& place = object.Transform();
  // A second refusal must not take the shaken place for the resting one.
  place.StopMotions();
  place.SetLocalPosition(Vector3(0));
  place.PunchPosition({22, 0, 0}, 0.4f, {5, 1}).Play();
}

}  // namespace quillmoor
