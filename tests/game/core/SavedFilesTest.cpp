#include "game/core/SavedFiles.h"
#include "tests/game/core/CoreTest.h"

namespace quillmoor {

class SavedFilesTest : public CoreTest {};

TEST_F(SavedFilesTest, PreferencesAreWrittenBeforeThePhoneMayEndTheGame) {
  SavedFiles::SaveWhenLeaving(*loop);
  const std::function<void()> signs[] = {[this] { loop->onFocus(false); }, [this] { loop->onPause(true); },
                                         [this] { loop->onQuit(); }};
  int32_t count = 0;
  for (const auto& sign : signs) {
    SavedFiles::Preferences().SetInt("count", ++count);
    sign();
    SavedFiles::Use(folder.Path());  // as after a new start
    EXPECT_EQ(SavedFiles::Preferences().GetInt("count"), count);
  }
}

}  // namespace quillmoor
