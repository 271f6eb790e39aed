#include "game/board/items/Ice.h"
#include "tests/game/board/BoardGame.h"

namespace quillmoor {

using namespace engine;

class IceTest : public BoardGame {
 protected:
  void Play(int layers) {
    Lay({"rIb", ".b.", "E.."}, {{'I', "Ice"}});
    Item<Ice>().SetCrackLevel(layers);
    Item<Ice>().SetBlockColor(BlockColor::Red);
    Begin();
  }
};

TEST_F(IceTest, NeighboursCrackItUntilItsBlockIsFree) {
  Play(2);
  Ice& ice = Item<Ice>();
  const Ref<Block> frozen = ice.NewBlock();
  ASSERT_TRUE(frozen);
  EXPECT_EQ(std::ranges::count(Board().activeBlocks, frozen), 0) << "it is no block of the board yet";
  Game().TappedBlock(*frozen, false);
  Run(1);
  EXPECT_EQ(frozen->state(), Block::State::Start) << "a frozen block only shivers";

  Tap(0, 0);
  EXPECT_EQ(ice.currentLayer(), 1);
  EXPECT_EQ(Spot(1, 0).gridItem.Get(), &ice);
  Tap(2, 0);
  EXPECT_TRUE(ice.IsRemoved());
  EXPECT_EQ(BlockAt(1, 0), frozen);
  Run(1);
  Tap(1, 0);
  EXPECT_EQ(frozen->state(), Block::State::Unblocking);
}

TEST_F(IceTest, UndoFreezesItsBlockAgain) {
  Play(1);
  Ice& ice = Item<Ice>();
  Tap(0, 0);
  Run(2);
  ASSERT_TRUE(ice.IsRemoved());
  Undo();
  EXPECT_FALSE(ice.IsRemoved());
  EXPECT_EQ(ice.currentLayer(), 1);
  EXPECT_EQ(Spot(1, 0).gridItem.Get(), &ice);
  EXPECT_EQ(std::ranges::count(Board().activeBlocks, ice.NewBlock()), 0);
  Tap(0, 0);
  EXPECT_EQ(BlockAt(1, 0), ice.NewBlock()) << "and it can be freed once more";
}

}  // namespace quillmoor
