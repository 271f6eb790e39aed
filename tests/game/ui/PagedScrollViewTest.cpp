#include "engine/ui/Button.h"
#include "game/ui/controls/MouseAreaListener.h"
#include "game/ui/controls/PagedScrollView.h"
#include "game/ui/controls/ScrollRectController.h"
#include "tests/game/ui/TemplateTest.h"
#include "tests/game/ui/Wiring.h"

namespace quillmoor {

using namespace engine;

class PagedScrollViewTest : public TemplateTest {
 protected:
  PagedScrollView& Open(int pages) {
    SceneObject& object = *Template::Load("ui/paged-view")->MakeCopy(root).Parent()->Children().back();
    for (int i = 0; i < pages; ++i) AddSolid(object.Child(0), "page", {10, 400});
    object.SetActive(true);
    Settle(2);
    return *object.Find<PagedScrollView>();
  }
  void Settle(int frames = 90) {
    for (int i = 0; i < frames; ++i) {
      Step(1 / 60.0f);
      interface.LayOut();
    }
  }
  void Drag(float way) {
    Input::Press({540, 1000});
    for (int i = 1; i <= 10; ++i) {
      Input::Move({540 + way * static_cast<float>(i) / 10, 1000});
      Step(1 / 60.0f);
    }
    Input::Release({540 + way, 1000});
    Settle();
  }
};

TEST_F(PagedScrollViewTest, ASwipeTurnsOnePageAtMost) {
  PagedScrollView& view = Open(3);
  EXPECT_EQ(view.pageCount(), 3);
  const std::pair<float, int> cases[] = {{-200, 0}, {-400, 1}, {-1000, 2}, {-400, 2},
                                         {400, 1},  {400, 0},  {400, 0}};
  for (const auto& [way, page] : cases) {
    Drag(way);
    EXPECT_EQ(view.pageCurrent(), page) << way;
    EXPECT_EQ(view.Offset(), 1080.0f * static_cast<float>(page)) << "the view must stop exactly at the page";
    EXPECT_NEAR(MiddleOf(view.Owner().Child(0).Child(static_cast<size_t>(page))).x, 540, 0.5f);
  }
}

TEST_F(PagedScrollViewTest, ButtonsTurnPagesAndHideAtTheEnds) {
  PagedScrollView& view = Open(3);
  const Ref<SceneObject> left = view.Owner().FindChild("btnLeft"), right = view.Owner().FindChild("btnRight");
  EXPECT_TRUE(!left->IsActive() && right->IsActive());
  const SceneObject& pages = view.Owner().Child(0);
  EXPECT_EQ(pages.Child(0).Transform().LocalScale().y, 1);
  EXPECT_FLOAT_EQ(pages.Child(1).Transform().LocalScale().y, 0.9f);
  for (int i = 0; i < 3; ++i) {
    right->Find<Button>()->Click();
    Settle();
  }
  EXPECT_EQ(view.pageCurrent(), 2);
  EXPECT_TRUE(left->IsActive() && !right->IsActive());
}

TEST_F(PagedScrollViewTest, ContentsScrollOnlyWhenTheyAreTooHigh) {
  SceneObject& object = AddSolid(root, "view", {600, 100}).Owner();
  object.SetActive(false);
  ScrollView& view = object.Add<ScrollView>();
  Set(object.Add<ScrollRectController>(), "_maxPopupHeight", 500.0f);
  object.SetActive(true);
  view.Content().flow = Flow::Column;
  for (const auto& [height, canScroll] : {std::pair(300.0f, false), std::pair(500.0f, true)}) {
    AddSolid(view.Content().Owner(), "part", {600, height});
    Settle(2);
    EXPECT_EQ(object.Find<Box>()->Size().y, canScroll ? 500 : 300);
    EXPECT_EQ(view.canScroll, canScroll);
  }
}

TEST_F(PagedScrollViewTest, MouseAreaListenerReportsThePositionOfTouches) {
  Box& box = AddSolid(root, "area", {400, 200});
  box.anchor = Vector2(0);
  MouseAreaListener& area = box.Owner().Add<MouseAreaListener>();
  Vector2 place{-1};
  const auto listen = [&place](const MouseAreaListener::MouseEventData& data) {
    place = data.normalizedPosition;
  };
  area.OnMouseClick.Add({area, listen});
  Tap({200, 100});
  EXPECT_EQ(place, Vector2(0.5f));
  Tap({0, 0});
  EXPECT_EQ(place, Vector2(0));
  area.RemoveAllListeners();
  Tap({200, 100});
  EXPECT_EQ(place, Vector2(0));
}

}  // namespace quillmoor
