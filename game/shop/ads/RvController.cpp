#include "game/shop/ads/RvController.h"

#include "game/shop/ads/AdAnswer.h"
#include "services/publisher/ForTesters.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

void RvController::ShowRewardedVideo(Action<bool> onComplete, const std::string& rewardedType) {
  constexpr float kPatience = 120;
  const Action<bool> once = AdAnswer::Once(std::move(onComplete), kPatience);
  if (services::kIsForTesters && debugRvEnabled) return once(true);
  try {
    services::Tidewell::ShowRewardedVideo(once, rewardedType);
  } catch (const std::exception&) {
    LogFailure("A video could not be shown");
    once(false);
  }
}

}  // namespace quillmoor
