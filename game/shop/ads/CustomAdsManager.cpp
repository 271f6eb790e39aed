#include "game/shop/ads/CustomAdsManager.h"

#include "engine/EnumNames.h"
#include "engine/Names.h"
#include "game/board/level/AIPlayer.h"
#include "game/shop/ads/AdCallback.h"
#include "game/shop/ads/CPMManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

void CustomAdsManager::ShowInterstitial(Action<bool> onComplete, bool ignoreConditions,
                                        FSPlacementType placement) {
  if (AIPlayer::aiBotPlaying || CPMManager::IsNoRVsFSRemoved()) return onComplete(true);
  constexpr float kTimeout = 60;
  const Action<bool> once =
      AdCallback::Wrap(services::AdFormat::Interstitial, kTimeout, std::move(onComplete));
  try {
    services::Tidewell::ShowInterstitial(once, ignoreConditions, ToLowerCase(NameOf(placement)));
  } catch (const std::exception&) {
    LogFailure("An ad could not be shown");
    once(false);
  }
}

}  // namespace quillmoor
