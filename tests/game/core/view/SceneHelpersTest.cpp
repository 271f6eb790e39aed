#include "engine/content/Template.h"
#include "game/core/view/AnimatorExtensions.h"
#include "game/core/view/RectTransformExtensions.h"
#include "tests/engine/content/ContentFolder.h"
#include "tests/engine/ui/InterfaceTest.h"

namespace quillmoor {

using namespace engine;

using SceneHelpersTest = InterfaceTest;

TEST_F(SceneHelpersTest, GetScreenRectReturnsTheAreaInPixels) {
  Box& box = AddSolid(root, "box", {200, 100});
  box.anchor = Vector2(0, 1);
  interface.LayOut();
  EXPECT_EQ(RectTransformExtensions::GetScreenRect(box), (Rect{{0, 1820}, {200, 1920}}));
}

TEST_F(SceneHelpersTest, WaitForAnimationStateEndsWithTheStateOrAtItsFrameLimit) {
  const ContentFolder content;
  content.Write("crane.xml", R"(<states start="lift"> <state name="lift"/> <state name="rest"/> </states>)");
  content.Write("ui/crane-figure.xml", R"(<template><node><Animator _states="crane"/></node></template>)");
  SceneObject& object = Template::Load("crane-figure")->Show(root);
  Animator& crane = *object.Find<Animator>();
  const auto wait = [&crane](int frames) {
    return crane.StartRoutine(AnimatorExtensions::WaitForAnimationState(crane, "lift", frames));
  };
  EXPECT_FALSE(wait(0).IsRunning());
  const RoutineHandle brief = wait(3), endless = wait(1000);
  Step(0.1f, 2);
  EXPECT_TRUE(brief.IsRunning());
  Step(0.1f, 2);
  EXPECT_FALSE(brief.IsRunning());
  EXPECT_TRUE(endless.IsRunning());
  crane.Play("rest");
  Step(0.1f, 2);
  EXPECT_FALSE(endless.IsRunning());
}

}  // namespace quillmoor
