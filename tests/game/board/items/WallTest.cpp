#include "game/board/items/Wall.h"
#include "tests/game/board/BoardGame.h"

namespace quillmoor {

using namespace engine;

class WallTest : public BoardGame {
 protected:
  /// The piece that shows and its quarter turns; empty without one.
  std::string Shape(int column, int row) {
    for (const Ref<SceneObject>& piece : Spot(column, row).gridItem->Owner().Children()) {
      if (!piece->IsActive()) continue;
      const int turns = static_cast<int>(piece->Transform().LocalAngles().y) / 90;
      return Format("{} {}", piece->Name(), turns);
    }
    return "";
  }
};

TEST_F(WallTest, TakesTheShapeThatFitsItsNeighbours) {
  Lay({"...#...",  //
       ".#.#.#.",  //
       ".......",  //
       "##.#.##",  //
       "..###..",  //
       "...#...",  //
       ".##....",  //
       ".#...#.",  //
       ".....##",  //
       ".......",  //
       "###E###"});
  Begin();
  EXPECT_EQ(Shape(1, 1), "nub 0");
  EXPECT_EQ(Shape(3, 1), "end 2") << "it continues away from the player";
  EXPECT_EQ(Shape(3, 0), "straight 1") << "into the rim behind it";
  EXPECT_EQ(Shape(0, 3), "straight 0");
  EXPECT_EQ(Shape(1, 3), "end 3");
  EXPECT_EQ(Shape(5, 3), "end 1");
  EXPECT_EQ(Shape(3, 4), "intersection 0");
  EXPECT_EQ(Shape(1, 6), "corner 1") << "right and towards the player";
  EXPECT_EQ(Shape(5, 8), "corner 2") << "right and away from the player";
  EXPECT_EQ(Shape(1, 10), "") << "it belongs to the land around the board";
}

}  // namespace quillmoor
