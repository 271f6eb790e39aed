#include "engine/content/Template.h"
#include "game/debug/pictures/Album.h"
#include "game/gifts/GiftPopup.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

namespace {

void OpenGift(Album& album, std::initializer_list<const char*> ids) {
  album.OpenMenu(27);
  GiftPopup::Rewards rewards;
  for (const char* id : ids) rewards.emplace_back(RewardType::Load(id), 2);
  Template::Load("gifts/gift-popup")->Show().FindBelow<GiftPopup>()->LoadGift("", rewards);
  album.Wait(1.2f);
}

void OpenHat(Album& album) {
  album.OpenMenu(27);
  RewardPanel::Instance()->CollectHat({RewardType::Load("hat-crown"), 1}, true, 0);
  album.Wait(1.8f);
}

const Album::Pictures kPictures(
    {{"gift-wheel",
      [](Album& album) {
        OpenGift(album, {"spin", "coins3"});
      }},
     {"gift-one", [](Album& album) { OpenGift(album, {"coins3"}); }},
     {"gift-five",
      [](Album& album) {
        OpenGift(album, {"coins3", "magnet", "undo", "unlimitedlives", "shuffle"});
      }},
     {"hat-unlocked", OpenHat}});

}  // namespace

}  // namespace quillmoor
