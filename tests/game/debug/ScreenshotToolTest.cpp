#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "game/debug/pictures/ScreenshotTool.h"

namespace quillmoor {

namespace {

/// All pages on all screens take some minutes, so usually only those are opened that have the most to press.
std::vector<ScreenshotTool::Choice> Walks() {
  const ScreenshotTool::Choice phone{}, longPhone{.size = {1080, 2400}, .hasBanner = true},
      shortPhone{.hasBanner = true}, tablet{.size = {1536, 2048}, .hasBanner = true};
  std::vector<ScreenshotTool::Choice> walks;
  if (!std::getenv("QUILLMOOR_LONG")) {
    for (const char* names :
         {"booster-bar,cards-set,menu-hard,unlimited-tag", "partner-houses,profile-colours",
          "island-building,lucky-attempt,calendar-loss,season-bank"}) {
      walks.push_back(longPhone);
      walks.back().names = names;
    }
    walks.push_back(shortPhone);
    walks.back().names = "offer-timed,result-won,tray-slot";
    return walks;
  }
  constexpr size_t kShares = 8;
  for (ScreenshotTool::Choice walk : {phone, longPhone, shortPhone, tablet}) {
    walk.shares = kShares;
    for (walk.share = 0; walk.share < kShares; ++walk.share) walks.push_back(walk);
  }
  return walks;
}

}  // namespace

class ScreenshotToolTest : public testing::TestWithParam<ScreenshotTool::Choice> {};

/// Pages leave much behind that other tests would stumble over, so each walk has a process of its own.
TEST_P(ScreenshotToolTest, EveryVisibleButtonResponds) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto walk = [] {
    const std::vector<std::string> buttons = ScreenshotTool::FindDeadButtons(GetParam());
    for (const std::string& button : buttons) std::fprintf(stderr, "dead: %s\n", button.c_str());
    std::_Exit(buttons.empty() ? 0 : 1);
  };
  EXPECT_EXIT(walk(), testing::ExitedWithCode(0), "");
}

INSTANTIATE_TEST_SUITE_P(, ScreenshotToolTest, testing::ValuesIn(Walks()));

}  // namespace quillmoor
