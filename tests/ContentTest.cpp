#include "engine/content/ContentCheck.h"
#include "engine/ui/Interface.h"
#include "tests/engine/Game.h"

namespace engine {

class ContentTest : public GameTest {};

TEST_F(ContentTest, EveryFileIsWithoutMistakes) {
  Interface interface({1080, 1920}, PictureAtlas(Interface::FindPictures(32)));
  for (const std::string& mistake : ContentCheck::Run()) ADD_FAILURE() << mistake;
  loop.reset();
}

}  // namespace engine
