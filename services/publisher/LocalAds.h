#pragma once

#include "services/publisher/Ads.h"
#include "services/publisher/Trouble.h"

namespace services {

/// Ads for developers: a screen with a countdown, and a way out at any time.
class LocalAds : public Ads {
 public:
  bool IsRewardedVideoLoaded() const override;
  void ShowRewardedVideo(OnEnd onEnd, const std::string& tag) override;
  std::optional<double> RewardedVideoRevenue() const override { return revenue; }
  void ReportVideoButtonShown(const std::string& tag) override { shownButtons.push_back(tag); }
  bool MayShowInterstitial() const override;
  void ShowInterstitial(OnEnd onEnd, bool ignoresConditions, const std::string& type) override;
  bool IsBannerLoaded() const override { return trouble == Trouble::None; }
  float BannerHeight() const override { return _isBannerShown ? 150.0f : 0.0f; }
  void SetBannerShown(bool isShown) override { _isBannerShown = isShown && IsBannerLoaded(); }

  Trouble trouble = Trouble::None;
  std::optional<double> revenue = 0.02;
  float videoSeconds = 5, pauseBetweenInterstitials = 60, loadingSeconds = 2;
  std::vector<std::string> shownButtons;  // the tags that were reported

 private:
  engine::Task<> Show(OnEnd onEnd, std::string kind, float seconds);
  void LoadNext();
  bool _isShowing = false, _isBannerShown = false;
  double _loadedAt = 0, _lastInterstitial = -1e9;
};

}  // namespace services
