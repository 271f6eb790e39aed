#pragma once

#include <optional>
#include <string>

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Group;
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// One prize on the bar of the slot machine, at the score that wins it.
class SlotRewardItem : public engine::Component {
  REFLECTED
 public:
  void Setup(const std::string& sprite, const std::string& rewardText, int scoreRequired,
             const std::string& tokenAmount, bool isCollected);
  /// What a tap explains, as long as it can still be won.
  void SetPopoverReward(Reward reward) { _rewardToPopup = std::move(reward); }
  /// It has been won: its colour changes and the tick pops up.
  void PlayAnimation();
  int score() const { return _score; }
  bool isComplete() const { return _isComplete; }

  void ShowContents();

 private:
  engine::Ref<engine::PictureView> _rewardImage;
  engine::Ref<engine::Label> _rewardAmount, _scoreText;
  engine::Ref<engine::Group> _canvasGroup;  // covers the colour of what is won
  engine::Ref<engine::SceneObject> _checkMark, _popupSpawnPoint, _tokenReward;
  engine::Ref<engine::Label> _tokenAmount;
  int _score = 0;
  bool _isComplete = false;
  std::optional<Reward> _rewardToPopup;
};

}  // namespace quillmoor
