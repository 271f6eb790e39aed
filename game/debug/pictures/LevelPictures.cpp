#include "game/debug/pictures/Album.h"
#include "game/play/LevelHud.h"

namespace quillmoor {

namespace {

void OpenSettings(Album& album) {
  album.OpenLevel(1);
  engine::FindAll<LevelHud>().at(0)->OpenSettings();
  album.Wait(0.8f);
}

std::vector<Album::Page> Stages() {
  std::vector<Album::Page> pages;
  for (const char* stage : {"hello", "first-barrels", "first-key", "ice-ring", "pin-towers", "glue-trains",
                            "organ", "parcels", "first-bomb", "bus-stop", "vault"}) {
    pages.push_back({std::string("stage-") + stage, [stage](Album& album) {
                       album.OpenStage(stage);
                       album.Tap(3);
                     }});
  }
  return pages;
}

const Album::Pictures kStages(Stages());
const Album::Pictures kPictures({{"settings", OpenSettings}});

}  // namespace

}  // namespace quillmoor
