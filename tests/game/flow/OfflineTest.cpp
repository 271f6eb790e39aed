#include <gmock/gmock.h>

#include <filesystem>

#include "game/board/level/GameManager.h"
#include "game/data/server/NetworkManager.h"
#include "game/flow/GameFlowManager.h"
#include "game/levels/MapDataGroupList.h"
#include "game/levels/progression/ProgressionManager.h"
#include "game/menu/ButtonPlay.h"
#include "game/menu/MainMenuController.h"
#include "tests/game/flow/FullGame.h"

namespace quillmoor {

using namespace engine;
using server::SimulatedFault;
using services::SimulatedWebFault;

class OfflineTest : public FullGame {};

TEST_F(OfflineTest, OfflineProgressReachesTheServerLater) {
  Start(SimulatedFault::Gone, SimulatedWebFault::Unreachable);
  SecondsUntil(&IsMenuOpen);
  MainMenuController::PlayButton()->OnClick();
  SecondsUntil(&IsLevelOpen);
  GameManager::Instance()->WinLevel();
  Profile().AddCoins(300);

  const auto server = NetworkManager::FindServer();
  server->InnerServer()->simulatedFault = SimulatedFault::None;
  web->simulatedFault = SimulatedWebFault::None;
  SecondsUntil([server] { return server->channel() != nullptr; });
  const double landed = Clock::RealNow();
  SecondsUntil([landed] { return Clock::RealNow() > landed + 10; });
  const int coins = Profile().currencyData().coins;
  End();
  // Delete the local records, so that all data comes from the server.
  std::filesystem::remove(folder.Path() + "/records.txt");
  Start();
  SecondsUntil(&IsMenuOpen);
  EXPECT_EQ(Profile().levelData().levelNum, 1);
  EXPECT_EQ(Profile().currencyData().coins, coins);
  EXPECT_GE(coins, 300);
  TakeMessages();
}

TEST_F(OfflineTest, ALevelOpensWhateverTheServerDoes) {
  struct Case {
    const char* what;
    SimulatedFault simulatedFault;
    int delayMilliseconds;
  };
  for (const Case& c : {Case{"the server responds late", SimulatedFault::None, 50},
                        {"the server returns errors", SimulatedFault::Refusing, 0},
                        {"the server does not respond", SimulatedFault::Silent, 0},
                        {"the server cannot be reached", SimulatedFault::Gone, 0}}) {
    Start();
    SecondsUntil(&IsMenuOpen);
    const auto server = NetworkManager::FindServer();
    server->timeoutFactor = 0.05f;
    server->InnerServer()->delayMilliseconds = c.delayMilliseconds;
    server->InnerServer()->simulatedFault = c.simulatedFault;
    MainMenuController::PlayButton()->OnClick();
    EXPECT_LT(SecondsUntil(&IsLevelOpen), 60) << c.what;
    TakeMessages();
  }
}

TEST_F(OfflineTest, ALevelThatCannotBeBuiltLeadsBackToTheMenu) {
  Start();
  SecondsUntil(&IsMenuOpen);
  const int lives = Profile().livesData().livesAmount;
  auto& levels = const_cast<MapDataGroupList&>(ProgressionManager::Instance()->GetOrderedProgression());
  const std::vector<MapDataGroup> kept =
      std::exchange(levels.mapGroupData, {MapDataGroup{{"levels/of-a-newer-version"}}});
  MainMenuController::PlayButton()->OnClick();
  SecondsUntil([] { return Scenes::Active().Name() == GameFlowManager::GAME_SCENE; });
  EXPECT_LT(SecondsUntil(&IsMenuOpen), 60);
  EXPECT_EQ(Profile().livesData().livesAmount, lives);
  EXPECT_THAT(TakeMessages(), testing::Contains(testing::HasSubstr("no valid stage")));
  levels.mapGroupData = kept;
}

}  // namespace quillmoor
