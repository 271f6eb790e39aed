#include "game/shop/ads/RvController.h"

#include "game/shop/ads/AdCallback.h"
#include "services/publisher/ForTesters.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

void RvController::ShowRewardedVideo(std::function<void()> pay, Action<bool> onEnd,
                                     const std::string& rewardedType) {
  constexpr float kTimeout = 120;
  const Action<bool> answer =
      AdCallback::To(services::AdFormat::RewardedVideo, kTimeout, std::move(onEnd), std::move(pay));
  if (services::kIsForTesters && debugRvEnabled) return answer(true);
  try {
    services::Tidewell::ShowRewardedVideo(answer, rewardedType);
  } catch (const std::exception&) {
    LogFailure("A video could not be shown");
    answer(false);
  }
}

}  // namespace quillmoor
