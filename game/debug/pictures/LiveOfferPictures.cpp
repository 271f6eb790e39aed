#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"
#include "game/debug/pictures/Album.h"
#include "game/liveoffers/ZephroLive.h"
#include "game/meta/wheel/RewardsBar.h"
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

const Album::Pictures kPictures(
    {{"live-offers-menu", [](Album& album) { ShowOffers(album, ""); }},
     {"live-offer-money", [](Album& album) { ShowOffers(album, "weekend-treat"); }},
     {"live-offer-coins", [](Album& album) { ShowOffers(album, "toolbox"); }},
     {"live-offer-videos", [](Album& album) { ShowOffers(album, "movie-night"); }},
     {"live-offer-free", [](Album& album) { ShowOffers(album, "welcome-present"); }}});

}  // namespace

}  // namespace quillmoor
