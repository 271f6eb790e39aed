#include "game/ui/motion/world/BoxCurrencyEffectRotator.h"

#include <cmath>

#include "engine/Random.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BoxCurrencyEffectRotator, Component)

void BoxCurrencyEffectRotator::Start() {
  const float angle = glm::radians(Random::Number(0, 360)), height = Random::Number(-1, 1);
  const float width = std::sqrt(1 - height * height);
  _axis = {width * std::cos(angle), height, width * std::sin(angle)};
}

void BoxCurrencyEffectRotator::Update() {
  constexpr float kDegreesASecond = 300;
  const float turn = glm::radians(kDegreesASecond * Clock::DeltaTime());
  Transform().SetLocalRotation(Transform().LocalRotation() * glm::angleAxis(turn, _axis));
}

}  // namespace quillmoor
