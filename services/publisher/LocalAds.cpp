#include "services/publisher/LocalAds.h"

#include "services/publisher/AdScreen.h"

namespace services {

using namespace engine;

bool LocalAds::IsRewardedVideoLoaded() const {
  return trouble != Trouble::Fails && !_isShowing && Clock::RealNow() >= _loadedAt;
}

void LocalAds::LoadNext() {
  _loadedAt = Clock::RealNow() + loadingSeconds;
  const auto tell = [](std::shared_ptr<LocalAds> ads) -> Task<> {
    co_await RealSeconds(ads->loadingSeconds);
    if (ads->IsRewardedVideoLoaded()) ads->onRewardedVideoLoaded();
  };
  tell(std::static_pointer_cast<LocalAds>(shared_from_this())).Forget();
}

void LocalAds::ShowRewardedVideo(OnEnd onEnd, const std::string& tag) {
  if (!IsRewardedVideoLoaded()) return onEnd(false);
  Show(std::move(onEnd), "Video: " + tag, videoSeconds).Forget();
}

bool LocalAds::MayShowInterstitial() const {
  return trouble != Trouble::Fails && !_isShowing && Clock::RealNow() - _lastInterstitial >= pauseBetweenInterstitials;
}

void LocalAds::ShowInterstitial(OnEnd onEnd, bool ignoresConditions, const std::string& type) {
  const bool isPossible = trouble != Trouble::Fails && !_isShowing;
  if (!isPossible || (!ignoresConditions && !MayShowInterstitial())) return onEnd(false);
  _lastInterstitial = Clock::RealNow();
  Show(std::move(onEnd), "Ad: " + type, 2).Forget();
}

Task<> LocalAds::Show(OnEnd onEnd, std::string kind, float seconds) {
  if (trouble == Trouble::NeverAnswers) co_return;
  bool isWhole = false;
  {
    const SwitchedOn showing(_isShowing);
    if (trouble == Trouble::AnswersLate) co_await RealSeconds(kLateAnswer);
    isWhole = co_await AdScreen::Show(kind, seconds);
  }
  LoadNext();
  onRevenue(kind, revenue);
  onEnd(isWhole);
  if (trouble == Trouble::AnswersTwice) onEnd(isWhole);
}

}  // namespace services
