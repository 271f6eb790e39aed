#include "game/ui/camera/CameraPivot.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CameraPivot, Component, shiftStrength, mainPlayer)

void CameraPivot::Update() {
  if (!mainPlayer) return;
  const float turn = mainPlayer->Transform().Position().x * shiftStrength;
  Transform().SetLocalAngles(_startingLocalEulerAngles - Vector3(0, turn, 0));
}

}  // namespace quillmoor
