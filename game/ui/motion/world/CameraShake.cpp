#include "game/ui/motion/world/CameraShake.h"

#include <cmath>

#include "engine/Random.h"
#include "game/core/haptics/Haptics.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CameraShake, Component, invertRandom)
OPERATIONS(CameraShake, Shake, SmallShake, MediumShake, BigShake, HugeShake, GiganticShake)

void CameraShake::GiganticShake() {
  Haptics::HapticHeavy();
  Add(1.75f, 1.75f);
}

void CameraShake::PhysicsUpdate() {
  constexpr float kCalm = 0.01f, kLeft = 0.9f;
  const auto side = [this] { return invertRandom && Random::Number(0, 1) > 0.5f ? -1.0f : 1.0f; };
  const float upwards = side(), sideways = side();
  if (_shakeAmount <= kCalm) return;
  SceneTransform& place = Transform();
  const auto step = static_cast<float>(_shakeCounter);
  place.SetPosition(place.Position() + place.Up() * (_shakeAmount * std::cos(5 * step) * upwards) +
                    place.Right() * (_shakeAmount * std::sin(10 * step) * sideways));
  _shakeAmount *= kLeft;
  ++_shakeCounter;
}

}  // namespace quillmoor
