#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/debug/pictures/Album.h"
#include "game/liveoffers/ZephroLive.h"
#include "game/meta/wheel/RewardsBar.h"
#include "game/shop/ShopManager.h"
#include "game/shop/live/QuillmoorZephroLiveBridge.h"
#include "services/publisher/LocalStore.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using zephro::ZephroLive;

namespace {

/// The game's own offers on a Saturday morning: a badge in the menu, and what a tap on it opens.
void ShowOffers(Album& album, const std::string& opened) {
  Device::SetClock([] { return DateTime(2027, 1, 2, 9, 0, 0, DateKind::Utc); });
  album.StartPlayer();
  const auto store = MakeLiving<services::LocalStore>(SavedFiles::Folder());
  services::Tidewell::TheStore() = store;
  store->Open();
  ZephroLive::Initialize(MakeLiving<QuillmoorZephroLiveBridge>()).Forget();
  while (!ZephroLive::IsInitialized()) album.Wait(0.1f);
  SavedFiles::Preferences().SetInt(RewardsBar::prefOnboarded, 1);  // nobody is taught about the wheel now
  album.OpenMenu(47);
  if (opened.empty()) return album.Wait(1);
  ZephroLive::FeatureClient().Find(opened)->TryTrigger("", true);
  album.Wait(2);
}

/// The publisher's shop, in which the first purchase brings more.
void OpenPublishersShop(Album& album) {
  RemoteConfigsLoader::shopRemoteConfig = {.dynamicShop = true};
  RemoteConfigsLoader::dynamicShopRemoteConfig = {
      .enabled = true, .storeName = "Default", .bonusCoinsPercentage = 20};
  ShowOffers(album, "");
  ShopManager::ShowUI(PlacementType::Wallet);
  album.Wait(1);
}

const Album::Pictures kPictures(
    {{"live-shop", OpenPublishersShop},
     {"live-offers-menu", [](Album& album) { ShowOffers(album, ""); }},
     {"live-offer-money", [](Album& album) { ShowOffers(album, "weekend-treat"); }},
     {"live-offer-coins", [](Album& album) { ShowOffers(album, "toolbox"); }},
     {"live-offer-videos", [](Album& album) { ShowOffers(album, "movie-night"); }},
     {"live-offer-free", [](Album& album) { ShowOffers(album, "welcome-present"); }}});

}  // namespace

}  // namespace quillmoor
