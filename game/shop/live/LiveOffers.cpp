#include "game/shop/live/LiveOffers.h"

#include <algorithm>

#include "game/liveoffers/ZephroLive.h"

namespace quillmoor {

using namespace engine;
using zephro::ZephroLive;

COMPONENT(LiveOffers, MenuStep)

Task<bool> LiveOffers::Run(Ref<PopupQueue>) {
  if (!ZephroLive::IsInitialized()) co_return false;
  ZephroLive::FeatureClient().Trigger("MainMenu");
  co_return std::ranges::any_of(ZephroLive::FeatureClient().GetActiveFeatures(), [](const auto& feature) {
    return feature->Status() == zephro::offers::FeatureStatus::Shown;
  });
}

}  // namespace quillmoor
