#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/Scene.h"

namespace services {

/// Videos that pay the player something, pictures between levels, and the strip at the bottom.
class Ads : public engine::Living {
 public:
  /// True when it was watched to its reward. Always called, and once.
  using OnEnd = engine::Action<bool>;

  virtual bool IsRewardedVideoLoaded() const = 0;
  /// `tag` says for the reports where the player found the video.
  virtual void ShowRewardedVideo(OnEnd onEnd, const std::string& tag) = 0;
  /// What the loaded video earns, in US dollars; none when nobody knows.
  virtual std::optional<double> RewardedVideoRevenue() const = 0;
  virtual void ReportVideoButtonShown(const std::string& tag) = 0;
  engine::Event<> onRewardedVideoLoaded;

  /// Ads between two levels keep a distance from each other.
  virtual bool MayShowInterstitial() const = 0;
  /// Shows none, and tells false, when its conditions do not hold and are not ignored.
  virtual void ShowInterstitial(OnEnd onEnd, bool ignoresConditions, const std::string& type) = 0;

  virtual bool IsBannerLoaded() const = 0;
  /// In canvas units; 0 while it is hidden.
  virtual float BannerHeight() const = 0;
  virtual void SetBannerShown(bool isShown) = 0;

  /// With the kind of the ad and what it earned, if that is known.
  engine::Event<const std::string&, std::optional<double>> onRevenue;
};

}  // namespace services
