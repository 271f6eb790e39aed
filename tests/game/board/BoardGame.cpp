#include "tests/game/board/BoardGame.h"

#include "engine/content/Template.h"
#include "game/board/Colors.h"
#include "game/levels/LevelLoader.h"
#include "game/play/LevelHud.h"
#include "game/play/MoveManager.h"
#include "game/play/Tray.h"

namespace quillmoor {

using namespace engine;

BoardGame::BoardGame() {
  // The scene wakes without a level of its own.
  Scenes::OnLoaded().Add({*_listener, [](const Scene&) {
                            FindFirst<LevelLoader>()->SetEnabled(false);
                            FindFirst<LevelHud>()->Owner().SetActive(false);
                          }});
  const auto load = Scenes::Load("GameScene");
  while (!load->IsDone()) Step(0);
  _listener.reset();
  Game().SetTraySize(7);
  Game().tray->checkWinLose = Game().tray->insertMatchingColor = true;
}

void BoardGame::Lay(const std::vector<std::string>& rows, const std::map<char, std::string>& kinds) {
  SceneObject& board = SceneObject::Create("board", FindFirst<LevelLoader>()->Owner());
  board.SetActive(true);
  _board = board.Add<Grid>();
  for (size_t row = 0; row < rows.size(); ++row) {
    for (size_t column = 0; column < rows[row].size(); ++column) {
      PutCell(rows[row][column], LevelLoader::GRID_SPACING * Vector3(column, 0, row), kinds);
    }
  }
}

void BoardGame::PutCell(char sign, Vector3 place, const std::map<char, std::string>& kinds) {
  const std::map<char, std::string> usual = {{'#', "Wall"}, {'E', "Exit"}};
  const std::map<char, BlockColor> colors = {
      {'r', BlockColor::Red}, {'b', BlockColor::Blue}, {'g', BlockColor::Green}, {'y', BlockColor::Yellow}};
  std::string kind = "Empty";
  if (kinds.contains(sign)) kind = kinds.at(sign);
  if (usual.contains(sign)) kind = usual.at(sign);
  SceneObject& cell = Template::Load("cells/GridSpot" + kind)->MakeCopy(_board->Owner());
  cell.Transform().SetLocalPosition(place);
  cell.SetActive(true);
  if (!colors.contains(sign)) return;
  Block& block = Game().GetBlockFromPool();
  block.StandOn(*cell.Find<GridSpot>());
  block.forceColor = true;
  block.SetColorIndex(Colors::GetColorIndex(colors.at(sign)));
}

void BoardGame::Begin() {
  _board->randomColorsCount = 4;
  _board->levelSeed = 7;
  _board->Construct(nullptr);
  Game().InitializeGrid(*_board, 0);
  Step(0);
}

void BoardGame::Run(float seconds) {
  constexpr float kFrame = 1 / 30.0f;
  for (float time = 0; time < seconds; time += kFrame) Step(kFrame);
}

void BoardGame::Undo() {
  ASSERT_TRUE(Game().moveManager->CanUndo());
  Game().UndoBooster();
  for (int frame = 0; frame < 300 && Game().moveManager->IsUndoing(); ++frame) Run(0.03f);
  EXPECT_FALSE(Game().moveManager->IsUndoing());
}

}  // namespace quillmoor
