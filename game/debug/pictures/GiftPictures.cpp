#include "engine/content/Template.h"
#include "game/debug/pictures/ScreenshotTool.h"
#include "game/gifts/GiftPopup.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

namespace {

void OpenGift(ScreenshotTool& tool, std::initializer_list<const char*> ids) {
  tool.OpenMenu(27);
  GiftPopup::Rewards rewards;
  for (const char* id : ids) rewards.emplace_back(RewardType::Load(id), 2);
  Template::Load("gifts/gift-popup")->Show().FindBelow<GiftPopup>()->LoadGift("", rewards);
  tool.Wait(1.2f);
}

void OpenHat(ScreenshotTool& tool) {
  tool.OpenMenu(27);
  RewardPanel::Instance()->CollectHat({RewardType::Load("hat-crown"), 1}, true, 0);
  tool.Wait(1.8f);
}

const ScreenshotTool::Pictures kPictures(
    {{"gift-wheel",
      [](ScreenshotTool& tool) {
        OpenGift(tool, {"spin", "coins3"});
      }},
     {"gift-one", [](ScreenshotTool& tool) { OpenGift(tool, {"coins3"}); }},
     {"gift-five",
      [](ScreenshotTool& tool) {
        OpenGift(tool, {"coins3", "magnet", "undo", "unlimitedlives", "shuffle"});
      }},
     {"hat-unlocked", OpenHat}});

}  // namespace

}  // namespace quillmoor
