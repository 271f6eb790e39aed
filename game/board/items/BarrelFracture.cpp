#include "game/board/items/BarrelFracture.h"

#include "engine/Random.h"
#include "engine/physics/Body.h"
#include "game/board/level/BoardEffect.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BarrelFracture, Component, rb)

Task<> BarrelFracture::Scatter(std::string pieces, Ref<SceneObject> where) {
  co_await BoardEffect::Show(std::move(pieces), where, where->Transform().Position(), 1);
}

void BarrelFracture::Start() {
  _exploded = true;
  const Vector3 out = Transform().LocalPosition() * Vector3(1, 0, 1);
  rb->SetVelocity(out * Random::Number(4, 8) + Vector3(0, Random::Number(5, 10), 0));
  rb->SetSpin({Random::Number(-9, 9), Random::Number(-9, 9), Random::Number(-9, 9)});
  Transform()
      .ScaleTo(0.0f, Random::Number(0.7f, 0.9f))
      .Ease(Ease::InSine)
      .OnComplete({*this, [this] { Destroy(Ref<SceneObject>(Owner())); }})
      .Play();
}

void BarrelFracture::PhysicsUpdate() {
  if (_exploded) rb->AddForce({0, -10, 0});
}

}  // namespace quillmoor
