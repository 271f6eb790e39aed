#pragma once

#include <optional>

#include "services/publisher/Ads.h"
#include "tests/game/board/BoardGame.h"
#include "tests/game/data/ReadyPlayer.h"

namespace quillmoor {

class BoosterTrayButton;

/// Videos that end when the test says so.
class PatientAds : public services::Ads {
 public:
  void EndVideo(bool isWatched) { std::exchange(_onEnd, nullptr)(isWatched); }
  int shown = 0;
  bool isLoaded = true;
  bool isSilent = false;  // nobody sees the video yet

  bool IsRewardedVideoLoaded() const override { return isLoaded; }
  void ShowRewardedVideo(OnEnd onEnd, const std::string& tag) override {
    ++shown;
    _onEnd = std::move(onEnd);
    if (!isSilent) onImpression({services::AdFormat::RewardedVideo, tag, {}});
  }
  void ReportVideoButtonShown(const std::string&) override {}
  bool IsInterstitialLoaded() const override { return false; }
  bool MayShowInterstitial() const override { return false; }
  void ShowInterstitial(OnEnd onEnd, bool, const std::string&) override { onEnd(false); }
  std::optional<double> LoadedRevenue(services::AdFormat) const override { return std::nullopt; }
  float BannerHeight() const override { return 0; }
  void SetBannerShown(bool) override {}
  void SetPlayerId(const std::string&) override {}
  void HideCrossPromotion() override {}

 private:
  OnEnd _onEnd;
};

/// A small board with a real player, who has come far enough for every booster, and the row of boosters below
/// it.
class BoosterGame : public BoardGame {
 protected:
  BoosterGame();
  ~BoosterGame() override;

  PlayerProfile& Profile() { return PlayerProfile::Instance(); }
  BoosterTrayButton& Bar(BoosterType type);
  /// What the player's finger does. Whoever is off does not answer.
  void Press(BoosterType type);
  /// Exactly so many of each kind.
  void Give(int boosters, int coins);
  int Count(BoosterType type) { return Profile().boostersController().GetBoosterCount(type); }
  /// A board that needs no threes.
  void Play(const std::vector<std::string>& rows, const std::map<char, std::string>& kinds = {});

  std::shared_ptr<PatientAds> ads = engine::MakeLiving<PatientAds>();

 private:
  ReadyPlayer _player{*loop};
};

}  // namespace quillmoor
