#include "game/ui/controls/AlertIndicator.h"
#include "game/ui/controls/AlertOnEnable.h"
#include "game/ui/controls/Alerts.h"
#include "tests/game/ui/TemplateTest.h"
#include "tests/game/ui/Wiring.h"

namespace quillmoor {

using namespace engine;

class AlertsTest : public TemplateTest {
 protected:
  AlertsTest() { Forget(); }  // other tests may have left alerts
  ~AlertsTest() override { Forget(); }
  static void Forget() {
    for (const char* alert : {"SeasonPass", "SeasonPassOld", "Cards"}) Alerts::Clear(alert);
  }
};

TEST_F(AlertsTest, AnAlertIncludesAllAlertsBelowIt) {
  for (const char* alert : {"SeasonPass/New", "SeasonPass/Rewards/Claim", "SeasonPassOld"})
    Alerts::Set(alert);
  const std::pair<const char*, bool> cases[] = {{"SeasonPass", true},
                                                {"SeasonPass/Rewards", true},
                                                {"seasonpass/rewards/claim", true},
                                                {"seasonpass/rewards", false},
                                                {"Season", false},
                                                {"SeasonPass/Rewards/Claim/More", false}};
  for (const auto& [alert, isSet] : cases) EXPECT_EQ(Alerts::Check(alert), isSet) << alert;
  Alerts::Clear("SeasonPass");
  EXPECT_FALSE(Alerts::Check("SeasonPass"));
  EXPECT_TRUE(Alerts::Check("SeasonPassOld"));
}

TEST_F(AlertsTest, TheDotDisappearsWhenThePlayerOpensTheScreen) {
  SceneObject& dot = Show("ui/alert-dot");
  Set(*dot.Find<AlertIndicator>(), "alert", std::string("SeasonPass"));
  const Ref<SceneObject> mark = dot.FindChild("target");
  Step();
  EXPECT_FALSE(mark->IsActive());
  Alerts::Set("SeasonPass/New");
  Step();
  EXPECT_TRUE(mark->IsActive());

  SceneObject& screen = SceneObject::Create("pass", root);
  AlertOnEnable& seen = screen.Add<AlertOnEnable>();
  Set(seen, "alertsToClear", std::vector<std::string>{"SeasonPass"});
  Set(seen, "alertsToSet", std::vector<std::string>{"Cards/New"});
  screen.SetActive(true);
  Step();
  EXPECT_FALSE(mark->IsActive());
  EXPECT_TRUE(Alerts::Check("Cards"));
}

}  // namespace quillmoor
