#include "game/core/SavedFiles.h"
#include "game/debug/CommandLine.h"
#include "server/GameServer.h"
#include "tests/engine/Game.h"
#include "tests/engine/files/TemporaryFolder.h"

namespace quillmoor {

TEST(CommandLineTest, AServerStartsOnlyAtAFreePort) {
  const engine::TemporaryFolder folder;
  SavedFiles::Use(folder.Path());
  const server::GameServer first(folder.Path() + "/first.db", 0);
  const std::string taken = first.Address().substr(first.Address().find(':') + 1);
  testing::internal::CaptureStderr();
  EXPECT_EQ(CommandLine({"--serve", taken}).Run(), 1);
  for (const char* wrong : {"seven", "70000", "-1", "73.5", ""}) {
    EXPECT_EQ(CommandLine({"--serve", wrong}).Run(), 2) << wrong;
  }
  const std::string told = testing::internal::GetCapturedStderr();
  EXPECT_NE(told.find("cannot use port " + taken), std::string::npos) << told;
  EXPECT_NE(told.find("70000 is no port"), std::string::npos) << told;
}

}  // namespace quillmoor
