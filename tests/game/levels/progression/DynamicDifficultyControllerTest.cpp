#include "game/data/config/RemoteConfigsLoader.h"
#include "game/levels/progression/DynamicDifficultyController.h"
#include "tests/game/data/PlayerTest.h"

namespace quillmoor {

class DynamicDifficultyControllerTest : public PlayerTest {
 protected:
  DynamicDifficultyControllerTest() { Restart().Start(); }
  /// 'W' is a win, 'L' a loss.
  QuillmoorDifficulty After(QuillmoorDifficulty start, int level, const std::string& results) {
    DynamicDifficultyData& data = Profile().dynamicDifficultyData();
    data.currentDifficulty = start;
    data.matchHistory.clear();
    Profile().levelData().levelNum = level;
    for (const char result : results)
      result == 'W' ? Profile().dynamicDifficultyController->ReportWin()
                    : Profile().dynamicDifficultyController->ReportLoss();
    return data.currentDifficulty;
  }
};

TEST_F(DynamicDifficultyControllerTest, FollowsTheLastResults) {
  using enum QuillmoorDifficulty;
  struct Case {
    QuillmoorDifficulty start;
    int level;
    std::string results;
    QuillmoorDifficulty end;
  };
  const std::vector<Case> cases = {
      {Easy, 150, "WWWW", Easy},     // too few games
      {Easy, 10, "LWWWW", Easy},     // 0.8 of the games won; at this level more than 1.0 is needed
      {Easy, 60, "LWWWW", Easy},     // 0.8 is not more than 0.8
      {Easy, 150, "LWWWW", Medium},  // 0.8 is more than 0.6
      {Hard, 150, "WWWWWWW", Blocker},   {Blocker, 10, "LLLLL", Hard},
      {Blocker, 10, "LLLLLLLLLL", Easy}, {Hard, 10, "WWLLL", Hard},  // 0.4 is not less than 0.4
  };
  for (const Case& game : cases)
    EXPECT_EQ(After(game.start, game.level, game.results), game.end) << game.results;
  EXPECT_EQ(Profile().dynamicDifficultyData().matchHistory.size(), 5u);
}

}  // namespace quillmoor
