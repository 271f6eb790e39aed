#include "game/ui/motion/RepeatedMotion.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RepeatedMotion, Component, _autoPlay, _duration, _loops)
OPERATIONS(RepeatedMotion, Play)

void RepeatedMotion::Play() {
  if (!_motionHandle.IsActive()) Restart();
}

void RepeatedMotion::Restart() {
  _motionHandle.Cancel();
  _motionHandle = CreateAndPlayMotion();
}

}  // namespace quillmoor
