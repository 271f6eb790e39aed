#include "engine/Approach.h"
#include "engine/NamedMotions.h"
#include "tests/engine/Game.h"

namespace engine {

class ApproachTest : public GameTest {};

TEST_F(ApproachTest, GetsThereSoftlyAndNeverTooFastWhateverTheFrames) {
  for (const float frame : {1 / 240.0f, 1 / 60.0f, 0.1f, 3.0f}) {
    Approach<Vector2> camera;
    const Vector2 goal{300, 400};
    for (float time = 0; time < 12; time += frame) {
      const Vector2 former = camera.value;
      camera.Step(goal, 0.3f, 100, frame);
      EXPECT_LE(glm::distance(camera.value, former), 100 * frame * 1.01f + 0.001f);
      EXPECT_LE(glm::length(camera.value), 500.01f) << "it never swings beyond";
    }
    EXPECT_LT(glm::distance(camera.value, goal), 0.1f) << frame;
  }
}

TEST_F(ApproachTest, MotionsAreFoundAndRewoundByTheirName) {
  SceneObject& door = SceneObject::Create("door");
  door.SetActive(true);
  NamedMotions& motions = NamedMotions::On(door);
  motions.Add("open", door.Transform().MoveLocalYTo(200, 1).From(0.0f).Keep());
  motions.Play("open");
  Step(0.1f, 11);
  EXPECT_EQ(door.Transform().LocalPosition().y, 200);
  motions.Rewind("open");
  Step(0.1f, 3);
  EXPECT_EQ(door.Transform().LocalPosition().y, 0);
  motions.Play("open");
  Step(0.1f, 5);
  EXPECT_TRUE(motions.Find("open").IsActive());
  motions.Stop("open");
  EXPECT_FALSE(motions.Find("open").IsActive());
  EXPECT_FALSE(motions.Find("close").IsActive());
}

}  // namespace engine
