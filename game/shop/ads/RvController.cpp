#include "game/shop/ads/RvController.h"

#include "game/shop/ads/AdCallback.h"
#include "services/publisher/ForTesters.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

void RvController::ShowRewardedVideo(std::function<void()> grantReward, Action<bool> onEnd,
                                     const std::string& rewardedType) {
  constexpr float kTimeout = 120;
  const Action<bool> callback =
      AdCallback::Wrap(services::AdFormat::RewardedVideo, kTimeout, std::move(onEnd), std::move(grantReward));
  if (services::kIsForTesters && debugRvEnabled) return callback(true);
  try {
    services::Tidewell::ShowRewardedVideo(callback, rewardedType);
  } catch (const std::exception&) {
    LogFailure("A video could not be shown");
    callback(false);
  }
}

}  // namespace quillmoor
