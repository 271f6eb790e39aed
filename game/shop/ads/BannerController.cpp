#include "game/shop/ads/BannerController.h"

#include <algorithm>

#include "game/shop/ads/CPMManager.h"
#include "game/shop/ads/noads/BannerNoAdsController.h"
#include "game/ui/controls/BannerSpacer.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

void BannerController::Show(float delay) {
  if (CPMManager::IsNoRVsPremium()) return;
  _isWanted = true;
  ShowAfter(delay, ++_latestRequest).Forget();
}

float BannerController::Height() {
  constexpr float kUsual = 150;
  const bool isExpected = _isWanted && _readyToShow && Tidewell::IsBannerAvailable();
  const float banner = std::max(Tidewell::BannerHeight(), isExpected ? kUsual : 0);
  return banner > 0 ? banner + BannerNoAdsController::Height() : 0;
}

float BannerController::NextRoom(float room) {
  constexpr float kSpeed = 60;
  const float step = kSpeed * Clock::DeltaTime();
  return std::clamp(Height(), room - step, room + step);
}

/// Returns true if the banner can show now. It must never cover a button, so every `BannerSpacer` on the
/// screen must have made room for it.
bool BannerController::MayShow() {
  if (!_readyToShow || _pauseShow || !Tidewell::IsBannerAvailable()) return false;
  const std::vector<Ref<BannerSpacer>> spacers = FindAll<BannerSpacer>();
  return !spacers.empty() &&
         std::ranges::all_of(spacers, [](const Ref<BannerSpacer>& spacer) { return spacer->HasMadeRoom(); });
}

Task<> BannerController::ShowAfter(float delay, int request) {
  if (delay > 0) co_await Seconds(delay);
  while (request == _latestRequest && !MayShow()) co_await NextFrame();
  if (request != _latestRequest) co_return;
  Log::Information("[AdsManager] Show Banner");
  Tidewell::ShowBanner();
}

void BannerController::Hide() {
  ++_latestRequest;
  _isWanted = false;
  Tidewell::HideBanner();
}

}  // namespace quillmoor
