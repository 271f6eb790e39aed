#include "game/core/NullableSingletonBehaviour.h"
#include "game/core/SingletonBehaviour.h"
#include "tests/game/core/CoreTest.h"

namespace quillmoor {

using namespace engine;

namespace {

class MarketBaker : public SingletonBehaviour<MarketBaker> {
  REFLECTED
};
COMPONENT(MarketBaker, Component)

class MarketStall : public NullableSingletonBehaviour<MarketStall> {
  REFLECTED
 protected:
  bool dontDestroyOnLoad() const override { return false; }
};
COMPONENT(MarketStall, Component)

/// Component whose `Awake` runs before that of `MarketBaker`, and already looks for its instance.
class EarlyGuest : public Component {
 public:
  Ref<MarketBaker> found;

 protected:
  void Awake() override { found = MarketBaker::Instance(); }
};

void Fill(Scene& scene) {
  EarlyGuest& guest = SceneObject::CreateIn(scene, "guest").Add<EarlyGuest>();
  MarketBaker& baker = SceneObject::CreateIn(scene, "baker").Add<MarketBaker>();
  MarketStall& stall = SceneObject::CreateIn(scene, "stall").Add<MarketStall>();
  for (Component* each :
       {static_cast<Component*>(&guest), static_cast<Component*>(&baker), static_cast<Component*>(&stall)}) {
    each->Owner().SetActive(true);
  }
}

}  // namespace

class SingletonBehaviourTest : public CoreTest {
 protected:
  SingletonBehaviourTest() {
    _former = Scenes::SetMaker([](Scene& scene) {
      if (scene.Name() == "Market") Fill(scene);
      return true;
    });
  }
  ~SingletonBehaviourTest() override { Scenes::SetMaker(_former); }

 private:
  Scenes::Maker _former;
};

TEST_F(SingletonBehaviourTest, TheFirstInstanceSurvivesSceneChanges) {
  EXPECT_FALSE(MarketBaker::Instance());
  EXPECT_EQ(TakeMessages(), std::vector<std::string>{"NO INSTANCE OF TYPE MarketBaker found in the scene"});

  Scenes::Load("Market");
  Step(0.1f, 3);
  const Ref<MarketBaker> baker = MarketBaker::Instance();
  ASSERT_TRUE(baker);
  EXPECT_EQ(FindFirst<EarlyGuest>()->found, baker) << "found before its Awake had run";

  Scenes::Load("Market");
  Step(0.1f, 3);
  EXPECT_EQ(MarketBaker::Instance(), baker);
  EXPECT_EQ(FindAll<MarketBaker>().size(), 1u);
}

TEST_F(SingletonBehaviourTest, AServiceOfOneSceneEndsWithIt) {
  EXPECT_FALSE(MarketStall::Exists());
  Scenes::Load("Market");
  Step(0.1f, 3);
  EXPECT_TRUE(MarketStall::Exists());
  const Ref<MarketStall> stall = MarketStall::Instance();
  Place<MarketStall>();
  Step();
  EXPECT_EQ(MarketStall::Instance(), stall);
  EXPECT_EQ(TakeMessages(), std::vector<std::string>{
                                "Multiple instances of singleton of type MarketStall found in the scene"});
  Scenes::Load("Road");
  Step(0.1f, 3);
  EXPECT_FALSE(MarketStall::Exists());
}

}  // namespace quillmoor
