#pragma once

#include <string>

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Group;
class Label;
class LookPainter;
class PictureView;
}  // namespace engine

namespace quillmoor {

class TutorialTag;

/// One reward of the pass. A tap takes it, or tells what is missing.
class UIReward : public engine::Component {
  WIRED
 public:
  /// The row now shows another tier.
  void Show(int newTier);
  /// Draws how it stands. A claimed one sinks into the ground before the player's eyes when `animated`.
  void Redraw(bool animated);
  void OnClick();
  /// The track has just been bought: the lock springs off.
  void SpringOpen(float delay);
  engine::Ref<TutorialTag> Tag() const { return tutorialTag; }

 private:
  enum class State { Ahead, Locked, Claimable, Claimed };
  State FindState() const;
  void DrawState(bool animated);
  std::string AmountText(const Reward& reward) const;
  void Explain(const char* key) const;
  /// Empty when a tap claims.
  const char* ReasonToWait() const;
  void Redeem();
  void Present(const Reward& reward) const;

  std::string trackId = "free";
  int tier = -1;
  std::string _look = "season-free", _claimedLook = "season-claimed";
  float _redeemedAlpha = 0.35f;
  engine::Ref<engine::LookPainter> _card;
  engine::Ref<engine::Group> _canvasGroup;
  engine::Ref<engine::PictureView> _icon;
  engine::Ref<engine::Label> _amount;
  engine::Ref<engine::SceneObject> _lockedIcon, _redeemedIcon, _redeemButton;
  engine::Ref<TutorialTag> tutorialTag;
  State _shown = State::Ahead;
  engine::MotionHandle _sinking, _springing;
};

}  // namespace quillmoor
