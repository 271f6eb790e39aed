#include "game/debug/pictures/Album.h"

namespace quillmoor {

namespace {

std::vector<Album::Page> Stages() {
  std::vector<Album::Page> pages;
  for (const char* stage : {"hello", "first-barrels", "first-key", "ice-ring", "pin-towers", "glue-trains",
                            "organ", "parcels", "first-bomb", "bus-stop", "vault", "first-crane",
                            "first-propeller", "first-line-blast", "shipyard"}) {
    pages.push_back({std::string("stage-") + stage, [stage](Album& album) {
                       album.OpenStage(stage);
                       album.Tap(3);
                     }});
  }
  return pages;
}

const Album::Pictures kStages(Stages());

}  // namespace

}  // namespace quillmoor
