#include "game/shop/live/LiveOffers.h"

#include <algorithm>

#include "game/data/PlayerProfile.h"
#include "game/liveoffers/ZephroLive.h"

namespace quillmoor {

using namespace engine;
using zephro::ZephroLive;
using zephro::offers::FeatureStatus;

COMPONENT(LiveOffers, MenuStep, _minLevel)

Task<bool> LiveOffers::Run(Ref<PopupQueue>) {
  const int level = PlayerProfile::Instance().levelData().levelNum + 1;
  if (level < _minLevel || !ZephroLive::IsInitialized()) co_return false;
  ZephroLive::FeatureClient().Trigger("MainMenu");
  co_return std::ranges::any_of(ZephroLive::FeatureClient().GetActiveFeatures(), [](const auto& feature) {
    // One that is triggered waits for the menu's other popups.
    return feature->Status() == FeatureStatus::Shown || feature->Status() == FeatureStatus::Triggered;
  });
}

}  // namespace quillmoor
