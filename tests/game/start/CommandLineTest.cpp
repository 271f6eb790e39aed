#include "engine/content/Catalogue.h"
#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"
#include "game/start/CommandLine.h"
#include "server/Database.h"
#include "server/GameServer.h"
#include "server/collab/CollabCalendar.h"
#include "tests/engine/GameTest.h"
#include "tests/engine/files/TemporaryFolder.h"

namespace quillmoor {

TEST(CommandLineTest, OptionsThatCannotBeFollowedAreRefused) {
  const std::pair<std::vector<std::string>, const char*> cases[] = {
      {{"--nonsense"}, "Unknown option: --nonsense"},
      {{"--pictures"}, "The value is missing: --pictures DIR"},
      {{"--pictures", "--only", "menu"}, "The value is missing: --pictures DIR"},
      {{"--level", "five"}, "Invalid number: --level five"},
      {{"--autoplay", "0"}, "Invalid number: --autoplay 0"},
      {{"--level", "5", "--level", "7"}, "--level is given twice"},
      {{"--races", "--treasure"}, "Use either --races or --treasure"},
      {{"--language", "JP"}, "Unknown language: JP. Use EN, "},
      {{"--pictures", "/tmp", "--size", "300x400x5"}, "Invalid size: 300x400x5"},
      {{"--stages", "nothing"}, "No stage has \"nothing\" in its name"}};
  for (const auto& [options, message] : cases) {
    SCOPED_TRACE(message);
    testing::internal::CaptureStderr();
    EXPECT_NE(CommandLine(options).Run(), 0);
    EXPECT_NE(testing::internal::GetCapturedStderr().find(message), std::string::npos);
  }
}

TEST(CommandLineTest, AContentCheckReportsMissingFolders) {
  const engine::TemporaryFolder empty;
  const engine::Finally usual(
      [folder = engine::Catalogue::Folder()] { engine::Catalogue::SetFolder(folder); });
  engine::Catalogue::SetFolder(empty.Path());
  testing::internal::CaptureStderr();
  EXPECT_EQ(CommandLine({"--check"}).Run(), 1);
  EXPECT_NE(testing::internal::GetCapturedStderr().find("content/levels"), std::string::npos);
}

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
  EXPECT_NE(told.find("Invalid port: 70000"), std::string::npos) << told;
}

TEST(CommandLineTest, APartnerEventBeginsAndEndsOnTheServerThatRuns) {
  const engine::TemporaryFolder folder;
  SavedFiles::Use(folder.Path());
  const server::GameServer running(folder.Path() + "/server/game.db", 0);
  server::Database memory(folder.Path() + "/server/game.db");
  const auto now = [&] {
    return server::CollabCalendar(memory).Current(engine::Device::UtcNow().UnixSeconds());
  };
  ASSERT_EQ(CommandLine({"--event", "3"}).Run(), 0);
  ASSERT_TRUE(now());
  EXPECT_EQ(now()->ends - now()->starts, 180);
  ASSERT_EQ(CommandLine({"--event", "0"}).Run(), 0);
  EXPECT_FALSE(now());
  testing::internal::CaptureStderr();
  for (const char* wrong : {"soon", "-1", ""}) EXPECT_EQ(CommandLine({"--event", wrong}).Run(), 2) << wrong;
  testing::internal::GetCapturedStderr();
}

}  // namespace quillmoor
