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

/// A reward on the slot machine's progress bar, at its target score.
class SlotRewardItem : public engine::Component {
  REFLECTED
 public:
  void Setup(const std::string& sprite, const std::string& rewardText, int scoreRequired,
             const std::string& tokenAmount, bool isCollected);
  /// Sets the reward whose contents a tap shows, until the target is reached.
  void SetPopoverReward(Reward reward) { _rewardToPopup = std::move(reward); }
  /// Marks the reward as won: changes the colour and shows a tick.
  void PlayAnimation();
  int score() const { return _score; }
  bool isComplete() const { return _isComplete; }

  void ShowContents();

 private:
  engine::Ref<engine::PictureView> _rewardImage;
  engine::Ref<engine::Label> _rewardAmount, _scoreText;
  engine::Ref<engine::Group> _canvasGroup;  // covers the background for won rewards
  engine::Ref<engine::SceneObject> _checkMark, _popupSpawnPoint, _tokenReward;
  engine::Ref<engine::Label> _tokenAmount;
  int _score = 0;
  bool _isComplete = false;
  std::optional<Reward> _rewardToPopup;
};

}  // namespace quillmoor
