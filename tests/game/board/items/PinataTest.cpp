#include "game/board/items/Pinata.h"
#include "tests/game/board/BoardGame.h"

namespace quillmoor {

using namespace engine;

class PinataTest : public BoardGame {
 protected:
  void Play(const std::vector<std::string>& rows, int count) {
    Lay(rows, {{'P', "Pinata"}});
    Item<Pinata>().count = count;
    Begin();
  }
};

TEST_F(PinataTest, BurstsOnceItHasAPathAndFillsTheNearestSpots) {
  Play({"Pr..", "##E."}, 3);
  Pinata& pinata = Item<Pinata>();
  const std::vector<int> colors = pinata.GetColors();
  Tap(1, 0);
  Run(0.2f);
  ASSERT_TRUE(pinata.exploded());
  ASSERT_EQ(pinata.GeneratedBlocks().size(), 3u);
  for (int i = 0; i < 3; ++i) {
    ASSERT_TRUE(BlockAt(i, 0));
    EXPECT_EQ(BlockAt(i, 0)->colorIndex, colors[i]);
    Game().TappedBlock(*BlockAt(i, 0), false);
    EXPECT_EQ(BlockAt(i, 0)->state(), Block::State::LockedByPowerUp) << "not before all have landed";
  }
  Run(2);
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(BlockAt(i, 0)->state(), Block::State::Start);
    EXPECT_LT(glm::length(BlockAt(i, 0)->Transform().LocalPosition()), 0.01f);
  }
  Tap(2, 0);
  EXPECT_FALSE(BlockAt(2, 0));
}

TEST_F(PinataTest, WaitsUntilThereIsRoomForAllItsBlocks) {
  Play({"Prr", "##E"}, 3);
  Tap(2, 0);
  Run(2);
  EXPECT_FALSE(Item<Pinata>().exploded());
  Tap(1, 0);
  Run(2);
  EXPECT_TRUE(Item<Pinata>().exploded());
}

TEST_F(PinataTest, UndoWhileItBurstsReturnsItsBlocks) {
  Play({"Pr..", "##E."}, 3);
  Pinata& pinata = Item<Pinata>();
  Tap(1, 0);
  Run(0.75f);
  ASSERT_EQ(pinata.GeneratedBlocks().size(), 3u);
  const Ref<Block> one = pinata.GeneratedBlocks().front();
  pinata.Undo();
  EXPECT_FALSE(pinata.exploded());
  EXPECT_TRUE(pinata.GeneratedBlocks().empty());
  EXPECT_EQ(Spot(0, 0).gridItem.Get(), &pinata);
  EXPECT_EQ(Board().GetOpenGridSpots().size(), 4u);
  EXPECT_FALSE(one->cantTap);
  const Vector3 resting = one->Transform().Position();
  Run(0.5f);
  EXPECT_EQ(one->Transform().Position(), resting) << "nothing moves a block that is back in the pool";
}

TEST_F(PinataTest, MagnetTakesBlocksOutUntilItIsEmpty) {
  Play({"P#", "#E"}, 2);
  Pinata& pinata = Item<Pinata>();
  const std::vector<int> colors = pinata.GetColors();
  pinata.Magnetize(colors[1]);
  EXPECT_EQ(pinata.GetColors(), std::vector{colors[0]});
  EXPECT_FALSE(pinata.exploded());
  pinata.Magnetize(colors[0]);
  EXPECT_TRUE(pinata.exploded());
  EXPECT_EQ(pinata.MagnetizedCount(), 2);
  EXPECT_TRUE(pinata.GeneratedBlocks().empty());
  Run(1);
}

}  // namespace quillmoor
