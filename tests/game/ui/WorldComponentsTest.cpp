#include "engine/Loop.h"
#include "game/ui/motion/world/CameraShake.h"
#include "game/ui/motion/world/GridPositioning.h"
#include "game/ui/text/LabelEntryAnimation.h"
#include "tests/game/ui/TemplateTest.h"
#include "tests/game/ui/Wiring.h"

namespace quillmoor {

using namespace engine;

class WorldComponentsTest : public TemplateTest {
 protected:
  SceneObject& object = SceneObject::Create("thing");
};

TEST_F(WorldComponentsTest, ATremorDiesAway) {
  CameraShake& shake = object.Add<CameraShake>();
  object.SetActive(true);
  for (int i = 0; i < 10; ++i) shake.SmallShake();
  EXPECT_FLOAT_EQ(shake.ShakeAmount(), 0.04f);
  shake.HugeShake();
  EXPECT_FLOAT_EQ(shake.ShakeAmount(), 0.79f);
  shake.Shake(0.1f);
  int moves = 0;
  for (int i = 0; i < 60; ++i) {
    const Vector3 former = object.Transform().Position();
    Step(Loop::kPhysicsStep);
    moves += object.Transform().Position() != former;
  }
  EXPECT_EQ(moves, 22);
}

TEST_F(WorldComponentsTest, AShortLastRowStandsInTheMiddle) {
  GridPositioning& grid = object.Add<GridPositioning>();
  Set(grid, "itemsPerRow", 3);
  EXPECT_EQ(grid.GetLocalPosition(4, 7), Vector3(1, -1, 0));
  EXPECT_EQ(grid.GetLocalPosition(6, 7), Vector3(0, -2, 0));
  Set(grid, "centerX", true);
  EXPECT_EQ(grid.GetLocalPosition(4, 7), Vector3(0, -1, 0));
  EXPECT_EQ(grid.GetLocalPosition(6, 7), Vector3(0, -2, 0));
}

TEST_F(WorldComponentsTest, AMessageComesBackToItsPlaceEachTime) {
  SceneObject& label = Add(root, "label").Owner();
  Group& group = label.Add<Group>();
  LabelEntryAnimation& entry = label.Add<LabelEntryAnimation>();
  Set(entry, "_canvas", Ref<Group>(group));
  for (int i = 0; i < 3; ++i) {
    entry.Animate(false).Forget();
    Step(0.1f, 8);
    EXPECT_NEAR(label.Transform().LocalPosition().y, 0, 0.01f);
    EXPECT_EQ(group.Alpha(), 1);
    Step(0.1f, 25);
    EXPECT_EQ(group.Alpha(), 0);
  }
}

}  // namespace quillmoor
