#include "game/ui/motion/Orbita.h"

#include <cmath>

namespace quillmoor {

using namespace engine;

COMPONENT(Orbita, Component, _offset, _speed)

void Orbita::Update() {
  const auto turn = static_cast<float>(Clock::Now() * _speed);
  Transform().SetPosition({_offset + Vector2(std::cos(turn), std::sin(turn)) * _RADIUS, 0});
  _speed += Clock::DeltaTime() * _ACCELERATION;
}

}  // namespace quillmoor
