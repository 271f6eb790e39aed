#include "engine/content/Template.h"
#include "engine/world/WorldParticles.h"
#include "game/meta/island/UnlockableProp.h"
#include "tests/engine/GameTest.h"

namespace quillmoor {

using namespace engine;

class ChimneySmokeTest : public GameTest {};

TEST_F(ChimneySmokeTest, RisesOnceTheBuildingIsFinished) {
  SceneObject& object = SceneObject::Create("building");
  auto& building = object.Add<UnlockableProp>();
  const Ref<WorldParticles> smoke =
      Template::Load("chimney-smoke")->MakeCopy(object).FindBelow<WorldParticles>();
  smoke->Owner().SetActive(true);
  object.SetActive(true);
  Step(0.1f, 3);
  EXPECT_FALSE(smoke->IsPlaying());
  building.FillCompletely();
  Step(0.1f, 3);
  EXPECT_TRUE(smoke->IsPlaying());
  building.ResetBlocks();
  Step(0.1f, 60);  // until the last cloud has gone
  EXPECT_FALSE(smoke->IsPlaying());
}

}  // namespace quillmoor
