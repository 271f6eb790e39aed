#include "engine/content/ContentCheck.h"

#include "engine/content/Catalogue.h"
#include "engine/ui/Interface.h"
#include "tests/engine/Game.h"

namespace engine {

class ContentTest : public GameTest {};

TEST_F(ContentTest, EveryFileIsWithoutMistakes) {
  std::vector<PictureAtlas::Source> pictures;
  for (const std::string& address : Catalogue::InFolder("pictures")) {
    if (address != "pictures/faces") pictures.push_back({address.substr(9), *Catalogue::Find(address), 32});
  }
  Interface interface({1080, 1920}, PictureAtlas(std::move(pictures)));
  for (const std::string& mistake : ContentCheck::Run()) ADD_FAILURE() << mistake;
  loop.reset();
}

}  // namespace engine
