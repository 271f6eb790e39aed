#include "engine/physics/Body.h"

namespace engine {

COMPONENT(Body, Collider, _mass, _hasGravity, _isKinematic)

void Body::OnEnable() {
  Collider::OnEnable();
  Physics()->SetMass(_mass);
  Physics()->SetGravity(_hasGravity);
  Physics()->SetFree(!_isKinematic);
}

void Body::Update() {
  const PhysicsBody* flying = Flying();
  if (!flying) return;
  const PhysicsPlace place = flying->PlaceBetweenSteps(Loop::Current().PhysicsFraction());
  Transform().SetPosition(place.position);
  Transform().SetRotation(place.rotation);
}

void Body::SetKinematic(bool isKinematic) {
  _isKinematic = isKinematic;
  if (Physics()) Physics()->SetFree(!isKinematic);
}

void Body::SetGravity(bool hasGravity) {
  _hasGravity = hasGravity;
  if (Physics()) Physics()->SetGravity(hasGravity);
}

void Body::MoveTo(Vector3 position, Quaternion rotation) {
  Transform().SetPosition(position);
  Transform().SetRotation(rotation);
  if (PhysicsBody* flying = Flying()) flying->MoveTo(Place());
}

Vector3 Body::Velocity() const {
  return Flying() ? Flying()->Velocity() : Vector3(0);
}
void Body::SetVelocity(Vector3 velocity) {
  if (Flying()) Flying()->SetVelocity(velocity);
}
void Body::SetSpin(Vector3 spin) {
  if (Flying()) Flying()->SetSpin(spin);
}
void Body::AddForce(Vector3 force) {
  if (Flying()) Flying()->AddForce(force);
}
void Body::AddExplosion(float impulse, Vector3 centre, float radius, float lift) {
  if (Flying()) Flying()->AddExplosion(impulse, centre, radius, lift);
}

}  // namespace engine
