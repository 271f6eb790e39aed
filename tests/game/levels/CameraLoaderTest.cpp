#include "engine/world/Camera.h"
#include "game/board/level/LevelLoader.h"
#include "game/board/level/Tray.h"
#include "game/levels/CameraLoader.h"
#include "tests/game/board/BoardGame.h"

namespace quillmoor {

using namespace engine;

/// Where things of a level stand on the player's screen.
class CameraLoaderTest : public BoardGame {
 protected:
  struct Picture {
    Vector2 firstSlot, lastSlot, waiting;
    float cell;  // how wide one is
  };
  ~CameraLoaderTest() override { LevelLoader::draftedStageData = {}; }

  Picture Take(const std::string& stage) {
    LevelLoader::draftedStageData = {MapData::Load("levels/" + stage), 7};
    const auto load = Scenes::Load("GameScene");
    while (!load->IsDone()) Step(0);
    Run(0.2f);
    const GameManager& game = Game();
    const Grid& board = *game.grid;
    return {OnScreen(game.tray->GetBlockMoveToPos(0)), OnScreen(game.tray->GetBlockMoveToPos(6)),
            OnScreen(game.secondaryTray->GetBlockMoveToPos(0)),
            OnScreen(board.GetGridSpot(0, 1)->Transform().Position()).x -
                OnScreen(board.GetGridSpot(0, 0)->Transform().Position()).x};
  }

 private:
  static Vector2 OnScreen(Vector3 place) { return Vector2(Camera::Main()->Lens().WorldToScreen(place)); }
};

TEST_F(CameraLoaderTest, SmallBoardsAreLargerBesideTheSameTrays) {
  const Picture usual = Take("star"), small = Take("hello");
  EXPECT_GT(small.cell, 1.3f * usual.cell);
  EXPECT_LT(glm::distance(small.firstSlot, usual.firstSlot), 2);
  EXPECT_LT(glm::distance(small.lastSlot, usual.lastSlot), 2);
  EXPECT_LT(glm::distance(small.waiting, usual.waiting), 2);
}

TEST_F(CameraLoaderTest, ABlockFitsItsSlotBesideASmallBoard) {
  Take("hello");
  const Ref<Block> block = *std::ranges::find_if(Game().grid->activeBlocks, [&](const Ref<Block>& one) {
    return Game().grid->GetOpenPath(*one).has_value();
  });
  const float before = block->Transform().WorldScale().x;
  Game().TappedBlock(*block, false);
  Run(2);
  ASSERT_EQ(block->state(), Block::State::Tray);
  EXPECT_NEAR(block->Transform().WorldScale().x, Game().tray->Transform().WorldScale().x, 0.01f);
  Undo();
  Run(1);
  EXPECT_NEAR(block->Transform().WorldScale().x, before, 0.01f);
}

}  // namespace quillmoor
