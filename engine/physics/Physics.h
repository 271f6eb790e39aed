#pragma once

#include <limits>
#include <optional>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

struct RayHit {
  Ref<Collider> collider;
  Vector3 position{0};
  Vector3 normal{0};
  float distance = 0;
};

/// Finds colliders in the running game, for example the one under the player's finger.
class Physics {
 public:
  /// Returns the nearest collider on a ray, or `nullopt`:
  /// `Physics::RayCast(lens.RayAt(finger), 100, LayerBit("Block"))`
  static std::optional<RayHit> RayCast(const Ray& ray, float length = std::numeric_limits<float>::infinity(),
                                       LayerMask layers = kAllLayers);
  static std::vector<Ref<Collider>> OverlapSphere(Vector3 centre, float radius,
                                                  LayerMask layers = kAllLayers);

  static PhysicsWorld& World();
};

}  // namespace engine
