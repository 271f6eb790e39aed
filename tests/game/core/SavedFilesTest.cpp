#include "game/core/SavedFiles.h"
#include "tests/game/core/CoreTest.h"

namespace quillmoor {

class SavedFilesTest : public CoreTest {};

TEST_F(SavedFilesTest, SavesPreferencesOnFocusLossPauseAndQuit) {
  SavedFiles::SaveWhenLeaving(*loop);
  const std::function<void()> events[] = {[this] { loop->onFocus(false); }, [this] { loop->onPause(true); },
                                          [this] { loop->onQuit(); }};
  int32_t count = 0;
  for (const auto& raise : events) {
    SavedFiles::Preferences().SetInt("count", ++count);
    raise();
    SavedFiles::Use(folder.Path());  // as after a restart
    EXPECT_EQ(SavedFiles::Preferences().GetInt("count"), count);
  }
}

}  // namespace quillmoor
