#include "engine/animation/SplineFollower.h"
#include "tests/engine/GameTest.h"

namespace engine {
namespace {

using SplineFollowerTest = GameTest;

TEST_F(SplineFollowerTest, MovesEvenlyAlongItsPathAndLooksAhead) {
  SceneObject& bus = SceneObject::Create("bus");
  SplineFollower& follower = bus.Add<SplineFollower>();
  follower.SetPath(Spline({{.position = {0, 0, 0}}, {.position = {2, 0, 0}}, {.position = {10, 0, 0}}}));
  bus.SetActive(true);
  follower.SetFraction(0.5f);
  EXPECT_NEAR(bus.Transform().Position().x, 5, 1e-3f);
  EXPECT_NEAR(bus.Transform().Forward().x, 1, 1e-3f);
  follower.SetFraction(1);
  EXPECT_NEAR(bus.Transform().Position().x, 10, 1e-3f);
}

}  // namespace
}  // namespace engine
