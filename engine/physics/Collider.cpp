#include "engine/physics/Collider.h"

#include "engine/physics/Physics.h"

namespace engine {

COMPONENT(Collider, Component, _size, _centre, _radius, _isTrigger)

void Collider::SetBox(Vector3 size, Vector3 centre) {
  _size = size;
  _centre = centre;
  _radius = 0;
}

void Collider::SetTrigger(bool isTrigger) {
  _isTrigger = isTrigger;
  if (_physics) _physics->SetTrigger(isTrigger);
}

PhysicsPlace Collider::Place() const {
  const SceneTransform& place = Transform();
  return {place.Position(), place.Rotation(), place.WorldScale()};
}

LayerMask Collider::Layer() const {
  return LayerBit(Owner().Layer());
}

void Collider::OnEnable() {
  const PhysicsShape shape =
      _radius > 0 ? PhysicsShape(SphereShape{_radius, _centre}) : PhysicsShape(BoxShape{_size, _centre});
  _physics = Physics::World().Add(*this, shape);
  _physics->SetTrigger(_isTrigger);
}

void Collider::OnDisable() {
  _physics.reset();
}

}  // namespace engine
