#include "game/board/level/GameManager.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"
#include "game/debug/pictures/ScreenshotTool.h"
#include "game/levels/progression/ProgressionManager.h"

namespace quillmoor {

using namespace engine;

namespace {

/// Shows the first level with its tutorial.
void OpenFirstLevel(ScreenshotTool& tool) {
  PlayerProfile::Instance().Setup().Forget();
  tool.OpenLevel(1);
  tool.SaveMoment("hand");
  tool.Tap(2);
  tool.Wait(1.2f);
  tool.SaveMoment("after-two");
}

void OpenBombs(ScreenshotTool& tool) {
  SavedFiles::Preferences().SetInt("FirstBombLevel", 0);
  tool.OpenStage("first-bomb");
}

void OpenBuses(ScreenshotTool& tool) {
  SavedFiles::Preferences().SetInt("busTutoiralShown", 0);
  tool.OpenStage("bus-stop");
  tool.Wait(1);
}

void OpenHardLevel(ScreenshotTool& tool) {
  tool.OpenStage("comb");
  tool.SaveMoment("banner");
  tool.Wait(2);
}

/// Opens the first level with several stages, then its second stage. Both explain something. They are not
/// opened alone, because a single small stage is enlarged.
void OpenStages(ScreenshotTool& tool) {
  tool.OpenLevel(1);
  const auto& levels = ProgressionManager::Instance()->GetOrderedProgression().mapGroupData;
  int number = 1;
  while (number < std::ssize(levels) && levels[number - 1].stageCount() < 2) ++number;
  tool.OpenLevel(number);
  tool.SaveMoment("first");
  GameManager::Instance()->WinStage(true);
  tool.Wait(1.5f);
}

std::vector<ScreenshotTool::Page> Tutorials() {
  std::vector<ScreenshotTool::Page> pages;
  for (const char* stage : {"first-barrels", "first-key", "first-ice", "first-pin", "first-glue",
                            "first-pipe", "first-pinata", "first-box"}) {
    pages.push_back(
        {std::string("tutorial-") + stage, [stage](ScreenshotTool& tool) { tool.OpenStage(stage); }});
  }
  return pages;
}

const ScreenshotTool::Pictures kTutorials(Tutorials());
const ScreenshotTool::Pictures kPictures({{"tutorial-first-level", OpenFirstLevel},
                                          {"tutorial-bomb", OpenBombs},
                                          {"tutorial-bus", OpenBuses},
                                          {"hard-level", OpenHardLevel},
                                          {"tutorial-stages", OpenStages}});

}  // namespace

}  // namespace quillmoor
