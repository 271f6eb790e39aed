#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"
#include "game/menu/BottomBarTab.h"
#include "game/menu/settings/SettingsManager.h"
#include "game/ui/tooltips/Tooltip.h"
#include "tests/game/flow/RoadGame.h"

namespace quillmoor {

using namespace engine;

/// Until there is a shop, each way to it says so.
class ShopToComeTest : public RoadGame {
 protected:
  /// A finger that stays for a moment: the tooltip comes when it leaves.
  void Touch(const std::string& name) {
    interface.LayOut();
    for (const Ref<Canvas>& canvas : interface.Canvases()) {
      const Ref<SceneObject> object = canvas->Owner().FindChild(name);
      if (!object) continue;
      const auto corners = object->Find<engine::Box>()->Corners();
      Input::Press((corners[0] + corners[2]) * 0.5f);
    }
    Wait(0.1f);
    Input::Release(Input::Place());
  }
  static bool IsSaid() {
    const std::string soon = Localization::GetTranslation("Generic.ComingSoon");
    return std::ranges::any_of(FindAll<Label>(), [&](const Ref<Label>& label) {
      return label->Text() == soon && label->Owner().FindAbove<Tooltip>();
    });
  }
};

TEST_F(ShopToComeTest, EachWayTellsThatItIsStillToCome) {
  Start();
  SecondsUntil(&IsMenuOpen);
  Wait(1);
  EXPECT_FALSE(IsSaid());
  Touch("coins");
  Wait(0.2f);
  EXPECT_TRUE(IsSaid());
  Tap("settings");
  Wait(1);
  EXPECT_FALSE(IsSaid());
  Touch("noAdsButton");
  Wait(0.5f);
  EXPECT_TRUE(IsSaid());
  EXPECT_TRUE(FindFirst<SettingsManager>()->isVisible());
  for (const Ref<BottomBarTab>& tab : FindAll<BottomBarTab>()) {
    EXPECT_EQ(tab->IsSelected(), tab->tabType == BottomBarTab::EBottomTab::HOME);
  }
}

}  // namespace quillmoor
