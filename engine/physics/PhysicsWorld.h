#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "engine/physics/PhysicsBody.h"

namespace engine {

/// Which layers take part: bit n stands for layer n.
using LayerMask = uint32_t;
inline constexpr LayerMask kAllLayers = ~LayerMask{0};

struct PhysicsHit {
  PhysicsOwner* owner = nullptr;
  Vector3 position{0};
  Vector3 normal{0};
  float distance = 0;
};

/// Finds what the player taps, and lets pieces fall and fly for show. No rule of the game depends on where
/// they land. It costs nothing as long as nothing in it can move.
class PhysicsWorld {
 public:
  PhysicsWorld();
  ~PhysicsWorld();
  PhysicsWorld(const PhysicsWorld&) = delete;
  PhysicsWorld& operator=(const PhysicsWorld&) = delete;

  /// The owner must outlive its body.
  std::unique_ptr<PhysicsBody> Add(PhysicsOwner& owner, const PhysicsShape& shape, int layer = 0);

  /// The nearest thing on a ray. What the ray starts in is not hit.
  std::optional<PhysicsHit> RayCast(const Vector3& from, const Vector3& direction,
                                    float length = std::numeric_limits<float>::infinity(),
                                    LayerMask layers = kAllLayers);
  std::vector<PhysicsOwner*> OverlapSphere(const Vector3& centre, float radius,
                                           LayerMask layers = kAllLayers);

  /// Moves free bodies on by game time, in steps of equal length. After a long frame it leaves steps out
  /// rather than making the next frame long, too.
  void Advance(float seconds);

  static constexpr float kStep = 1.0f / 60;
  static constexpr int kMostStepsAFrame = 8;

 private:
  friend class PhysicsBody;
  struct Bullet;
  using Pair = std::pair<PhysicsBody*, PhysicsBody*>;  // a trigger and its visitor

  bool CanAnythingHappen() const;
  void FollowOwners();
  void Step();
  void NoticeTriggers();
  void Leave(PhysicsBody& body);
  std::set<Pair> FindInTriggers();

  std::vector<PhysicsBody*> _bodies;
  std::set<Pair> _inside;
  float _rest = 0;
  std::unique_ptr<Bullet> _bullet;
};

}  // namespace engine
