#include <gtest/gtest.h>

#include <string>

#include "engine/physics/PhysicsWorld.h"

namespace engine {
namespace {

/// Something in the world that writes down what happens to it.
struct Thing : PhysicsOwner {
  Thing(PhysicsWorld& world, Vector3 position, const PhysicsShape& shape, int layer = 0)
      : place{.position = position}, body(world.Add(*this, shape, layer)) {}

  PhysicsPlace Place() const override { return place; }
  void OnMoved(const PhysicsPlace& to) override { place = to; }
  void OnTriggerEnter(PhysicsOwner&) override {
    ++entered;
    if (vanishesOnTouch) body.reset();
  }
  void OnTriggerExit(PhysicsOwner&) override { ++left; }

  PhysicsPlace place;
  std::unique_ptr<PhysicsBody> body;
  int entered = 0, left = 0;
  bool vanishesOnTouch = false;
};

void Pass(PhysicsWorld& world, float seconds) {
  for (float t = 0; t < seconds; t += 0.02f) world.Advance(0.02f);
}

TEST(PhysicsWorld, ARayFindsTheNearestThingOfItsLayers) {
  PhysicsWorld world;
  EXPECT_FALSE(world.RayCast({0, 0, 0}, {0, 0, 1}));
  Thing near(world, {0, 0, 10}, BoxShape{{2, 2, 2}}, 3);
  Thing far(world, {0, 0, 20}, SphereShape{1, {0, 0.5f, 0}}, 4);

  const auto hit = world.RayCast({0, 0, 0}, {0, 0, 5}, 100);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->owner, &near);
  EXPECT_NEAR(hit->distance, 9, 1e-3f);
  EXPECT_NEAR(hit->position.z, 9, 1e-3f);
  EXPECT_NEAR(hit->normal.z, -1, 1e-3f);

  const auto behind = world.RayCast({0, 0.5f, 0}, {0, 0, 1}, std::numeric_limits<float>::infinity(), 1u << 4);
  ASSERT_TRUE(behind);
  EXPECT_EQ(behind->owner, &far);
  EXPECT_NEAR(behind->distance, 19, 1e-3f);

  EXPECT_FALSE(world.RayCast({0, 0, 0}, {0, 0, 1}, 8.9f)) << "too short";
  EXPECT_FALSE(world.RayCast({0, 0, 0}, {0, 0, 0})) << "no direction";
  EXPECT_FALSE(world.RayCast({0, 0, 0}, {0, 0, 1}, 100, 1u << 5)) << "another layer";
}

TEST(PhysicsWorld, ThingsAreFoundWhereTheyStandNow) {
  PhysicsWorld world;
  Thing thing(world, {0, 0, 10}, BoxShape{{1, 1, 1}});
  thing.place = {{50, 0, 10}, glm::angleAxis(glm::radians(90.0f), Vector3(0, 0, 1)), {1, 8, 1}};
  EXPECT_FALSE(world.RayCast({0, 0, 0}, {0, 0, 1}));
  EXPECT_TRUE(world.RayCast({53, 0, 0}, {0, 0, 1})) << "turned and stretched";
  EXPECT_FALSE(world.RayCast({50, 3, 0}, {0, 0, 1}));
  thing.body.reset();
  EXPECT_FALSE(world.RayCast({53, 0, 0}, {0, 0, 1})) << "switched off";
}

TEST(PhysicsWorld, ASphereFindsWhatItTouches) {
  PhysicsWorld world;
  Thing box(world, {3, 0, 0}, BoxShape{{2, 2, 2}}, 1);
  Thing ball(world, {-3, 0, 0}, SphereShape{1}, 2);
  EXPECT_TRUE(world.OverlapSphere({0, 0, 0}, 1.98f).empty());
  EXPECT_EQ(world.OverlapSphere({0, 0, 0}, 2.02f).size(), 2u);
  EXPECT_EQ(world.OverlapSphere({0, 0, 0}, 2.02f, 1u << 2), std::vector<PhysicsOwner*>{&ball});
}

TEST(PhysicsWorld, AFreeBodyFallsOntoTheGroundAndFliesWhenPushed) {
  PhysicsWorld world;
  Thing ground(world, {0, -0.5f, 0}, BoxShape{{50, 1, 50}});
  Thing ball(world, {0, 3, 0}, SphereShape{0.5f});
  Pass(world, 1);
  EXPECT_EQ(ball.place.position.y, 3) << "stands until it is free";

  ball.body->SetFree(true);
  Pass(world, 3);
  EXPECT_NEAR(ball.place.position.y, 0.5f, 0.05f);

  ball.body->AddExplosion(6, {-0.5f, 0.5f, 0}, 2, 0.5f);
  EXPECT_GT(ball.body->Velocity().x, 0);
  EXPECT_GT(ball.body->Velocity().y, 0);
  Pass(world, 0.2f);
  EXPECT_GT(ball.place.position.y, 0.6f);

  ball.body->SetFree(false);
  ball.place = {{1, 2, 3}};
  Pass(world, 1);
  EXPECT_EQ(ball.place, (PhysicsPlace{{1, 2, 3}})) << "back under its owner's hand, to the bit";
}

TEST(PhysicsWorld, ForcesAndSpinWorkWithoutGravity) {
  PhysicsWorld world;
  Thing thing(world, {0, 0, 0}, BoxShape{});
  thing.body->SetMass(2);
  thing.body->SetGravity(false);
  thing.body->SetFree(true);
  thing.body->SetSpin({0, 1, 0});
  thing.body->SetVelocity({1, 0, 0});
  Pass(world, 1);
  EXPECT_NEAR(thing.place.position.x, 1, 0.05f);
  EXPECT_EQ(thing.place.position.y, 0);
  EXPECT_NEAR(glm::angle(thing.place.rotation), 1, 0.05f);

  thing.body->AddImpulse({0, -4, 0});
  EXPECT_NEAR(thing.body->Velocity().y, -2, 1e-4f);
  thing.body->AddForce({0, 120, 0});
  Pass(world, 0.1f);
  EXPECT_NEAR(thing.body->Velocity().y, -1, 1e-2f) << "a force works for one step";
}

TEST(PhysicsWorld, ATriggerNoticesWhatPassesThrough) {
  PhysicsWorld world;
  Thing gate(world, {0, 0, 0}, BoxShape{{4, 2, 4}});
  gate.body->SetTrigger(true);
  Thing ball(world, {0, 5, 0}, SphereShape{0.6f});
  ball.body->SetFree(true);
  float enteredAt = 0, leftAt = 0;
  for (int i = 0; i < 200; ++i) {
    world.Advance(PhysicsWorld::kStep);
    if (gate.entered && !enteredAt) enteredAt = ball.place.position.y;
    if (gate.left && !leftAt) leftAt = ball.place.position.y;
  }
  EXPECT_EQ(gate.entered, 1);
  EXPECT_EQ(gate.left, 1);
  EXPECT_EQ(ball.entered, 1);
  EXPECT_EQ(ball.left, 1);
  EXPECT_NEAR(enteredAt, 1.6f, 0.4f);
  EXPECT_NEAR(leftAt, -1.6f, 0.4f) << "leaves when it no longer touches, not later";
}

TEST(PhysicsWorld, AThingThatVanishesLeavesItsTrigger) {
  PhysicsWorld world;
  Thing gate(world, {0, 0, 0}, BoxShape{{4, 2, 4}});
  gate.body->SetTrigger(true);
  Thing coin(world, {0, 0, 0}, SphereShape{0.5f});
  coin.vanishesOnTouch = true;
  Thing stone(world, {1, 0, 0}, SphereShape{0.5f});
  Pass(world, 0.1f);
  EXPECT_EQ(gate.entered, 2);
  EXPECT_EQ(gate.left, 1);
  gate.body.reset();
  EXPECT_EQ(stone.left, 1);
}

}  // namespace
}  // namespace engine
