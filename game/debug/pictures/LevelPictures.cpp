#include "game/debug/pictures/ScreenshotTool.h"

namespace quillmoor {

namespace {

std::vector<ScreenshotTool::Page> Stages() {
  std::vector<ScreenshotTool::Page> pages;
  for (const char* stage : {"hello", "first-barrels", "first-key", "ice-ring", "pin-towers", "glue-trains",
                            "organ", "parcels", "first-bomb", "bus-stop", "vault", "first-crane",
                            "first-propeller", "first-line-blast", "shipyard"}) {
    pages.push_back({std::string("stage-") + stage, [stage](ScreenshotTool& tool) {
                       tool.OpenStage(stage);
                       tool.Tap(3);
                     }});
  }
  return pages;
}

const ScreenshotTool::Pictures kStages(Stages());

}  // namespace

}  // namespace quillmoor
