#include "engine/content/ContentCheck.h"
#include "engine/ui/Interface.h"
#include "tests/engine/Game.h"

namespace engine {

constexpr size_t kShares = 8;

/// Each opens a share of the files, so that they can run side by side.
class ContentTest : public GameTest, public testing::WithParamInterface<size_t> {};

TEST_P(ContentTest, EveryFileIsWithoutMistakes) {
  Interface interface({1080, 1920}, PictureAtlas(Interface::FindPictures(32)));
  for (const std::string& mistake : ContentCheck::Run(GetParam(), kShares)) ADD_FAILURE() << mistake;
  loop.reset();
}

INSTANTIATE_TEST_SUITE_P(, ContentTest, testing::Range(size_t{0}, kShares));

}  // namespace engine
