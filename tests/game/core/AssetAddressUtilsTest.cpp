#include "engine/animation/Animator.h"
#include "game/core/AssetAddressUtils.h"
#include "tests/engine/GameTest.h"
#include "tests/engine/content/ContentFolder.h"

namespace quillmoor {

using namespace engine;

namespace {

struct Hat {
  std::string name;
  FIELDS(name)
};

class Ribbon : public Component {
  REFLECTED
};
COMPONENT(Ribbon, Component)

}  // namespace

class AssetAddressUtilsTest : public GameTest {
 protected:
  AssetAddressUtilsTest() {
    content.Write("hats/top.json", R"({"name":"Top hat"})");
    content.Write("hats/straw.json", R"({"name":"Straw hat"})");
    content.Write("hats/torn.json", R"({"name":)");
    content.Write("hats/labels.txt", "tall: top torn\nold: straw top\n");
    content.Write("ui/bow.xml", "<template><node><Ribbon/></node></template>");
  }
  std::vector<std::string> Names(std::vector<std::string> labels, AssetAddressUtils::MergeMode mode) {
    std::vector<std::string> names;
    for (const auto& hat : AssetAddressUtils::GetAllAssetsFromLabelAsList<Hat>(labels, mode)) {
      names.push_back(hat->name);
    }
    return names;
  }
  ContentFolder content;
};

TEST_F(AssetAddressUtilsTest, LoadsExistingAssetsAndRefusesOthers) {
  EXPECT_TRUE(AssetAddressUtils::IDExists("hats/top"));
  EXPECT_TRUE(AssetAddressUtils::IDExists("tall"));
  for (const char* unknown : {"", "hats/none", "../content/hats/top", "hats/../hats/top"}) {
    EXPECT_FALSE(AssetAddressUtils::IDExists(unknown));
    EXPECT_FALSE(AssetAddressUtils::LoadAssetSync<Hat>(unknown));
    EXPECT_FALSE(AssetAddressUtils::InstantiateSync(unknown, nullptr));
  }
  EXPECT_EQ(AssetAddressUtils::LoadAssetSync<Hat>("hats/top")->name, "Top hat");
  EXPECT_FALSE(AssetAddressUtils::LoadAssetSync<Hat>("hats/torn"));
  EXPECT_EQ(TakeMessages().size(), 9u);

  EXPECT_TRUE(AssetAddressUtils::InstantiateSync<Ribbon>("ui/bow", nullptr));
  EXPECT_FALSE(AssetAddressUtils::InstantiateSync<Animator>("ui/bow", nullptr));
  EXPECT_EQ(FindAll<Ribbon>().size(), 2u);
}

TEST_F(AssetAddressUtilsTest, CombinesLabelsByTheMergeMode) {
  using enum AssetAddressUtils::MergeMode;
  using Hats = std::vector<std::string>;
  EXPECT_EQ(Names({"old", "tall"}, Intersection), Hats{"Top hat"});
  EXPECT_EQ(Names({"old", "tall"}, UseFirst), (Hats{"Straw hat", "Top hat"}));
  EXPECT_EQ(Names({"new", "old"}, UseFirst), (Hats{"Straw hat", "Top hat"}));
  EXPECT_EQ(Names({"new", "old"}, Intersection), Hats{});
  EXPECT_EQ(AssetAddressUtils::GetAllAddressesFromLabel({"old", "tall"}, Union).size(), 3u);
}

}  // namespace quillmoor
