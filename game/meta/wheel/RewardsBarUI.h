#pragma once

#include "game/meta/wheel/RewardsBar.h"
#include "game/ui/widgets/WidgetControllerUser.h"

namespace quillmoor {

/// The winners wheel on the menu. Its bar fills with the levels that were won since the last visit, tier by
/// tier, and each full tier opens the wheel.
class RewardsBarUI : public WidgetControllerUser {
  WIRED
 public:
  /// The player has been told what it is for.
  static bool HasOnboarded();
  static void SetHasOnboarded(bool hasOnboarded);

  /// Measures anew, and shows what the player has seen so far. Before the wheel has opened there is no badge.
  void Prepare();
  /// Levels were won that the bar has not shown yet.
  bool hasPendingAnimation() const { return _fromProg.totalProgress < _toProg.totalProgress; }
  /// These levels fill it: the player may turn the wheel.
  bool IsWheelDue() const { return _fromProg.tier() < _toProg.tier(); }
  /// A token with the number of won levels flies onto the badge.
  engine::Task<> StartCollectSequence();
  /// The bar fills, and the player turns the wheel for each full tier.
  engine::Task<> StartRewardSequence();

  /// False when there is nothing to explain yet.
  bool ShowExplanation();
  void OnClick() { ShowExplanation(); }

 protected:
  void Start() override;

 private:
  engine::Task<> PrepareWithPlayer();
  void SetProgress(float progress, int total);
  engine::Task<> FillTo(float start, float end, int required);
  engine::Task<> ShowSpinnerPanel(int tier);
  static void PrepareSpins(int tier, const Reward& free);

  std::string _tooltipIcon = "wheel", _particleIcon = "wheel";
  engine::Vector3 _tokenFrom{-150, 0, 0};  // from its place on the badge
  float _fillSeconds = 1;
  std::string _tokenSound = "sounds/star", _fullSound = "sounds/unlock";
  RewardsBar::RewardProgress _fromProg, _toProg;
};

}  // namespace quillmoor
