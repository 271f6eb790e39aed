#pragma once

#include "game/data/rewards/Reward.h"
#include "game/ui/Popup.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// Popup that offers a prize for one rewarded video.
class SuperRVPopup : public Popup {
  REFLECTED
 public:
  void TryShow(const PopupParameters& parameters) override;
  using Popup::Hide;
  void Hide() override;

  // Called by the buttons.
  void OnConfirmClick();
  void OnCloseClick();

 private:
  void SetupPopup(const Reward& reward);
  static void Grant(const Reward& reward);
  void OnWatched(bool isWatched);
  void ShowClaimed() const;

  engine::Ref<engine::SceneObject> _coinsRewardParent, _boostersRewardParent, _livesRewardParent;
  engine::Ref<engine::PictureView> _boostersRewardImage;
  engine::Ref<engine::Label> _coinsRewardText, _boostersRewardText, _livesRewardText;
  Reward _currentReward;
  engine::Ref<engine::Label> _currentRewardText{engine::Optional};  // from which the prize flies
  bool _isWatching = false, _isWatched = false;
};

}  // namespace quillmoor
