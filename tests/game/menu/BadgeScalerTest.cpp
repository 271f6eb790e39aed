#include "game/menu/BadgeScaler.h"
#include "tests/game/ui/TemplateTest.h"
#include "tests/game/ui/Wiring.h"

namespace quillmoor {

using namespace engine;

class BadgeScalerTest : public TemplateTest {};

TEST_F(BadgeScalerTest, BadgesShrinkOnlyWhenTheyDoNotFit) {
  Box& area = Add(root, "area");
  area.width.kind = area.height.kind = Measure::Kind::Fill;
  SceneObject& column = SceneObject::Create("column", area.Owner());
  Box& box = column.Add<Box>();
  box.flow = Flow::Column;
  box.anchor = Vector2(0, 1);
  box.at = {0, -154};
  column.SetActive(true);
  for (int i = 0; i < 7; ++i) AddSolid(column, "badge", {176, 212});
  BadgeScaler& room = area.Owner().Add<BadgeScaler>();
  Set(room, "_columns", std::vector{Ref<SceneObject>(column)});
  for (const auto& [height, scale] : {std::pair(1920.0f, 0.88f), {2520.0f, 1.0f}}) {
    interface.SetScreen({1080, height});
    interface.LayOut();
    Step(0.1f, 2);
    EXPECT_NEAR(column.Transform().LocalScale().x, scale, 0.01f) << height;
  }
}

}  // namespace quillmoor
