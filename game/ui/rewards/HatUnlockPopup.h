#pragma once

#include "game/data/rewards/Reward.h"
#include "game/ui/View.h"

namespace engine {
class Button;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// Popup that shows a new hat. When the player taps to continue, the hat flies to the menu's play button.
class HatUnlockPopup : public View {
  REFLECTED
 public:
  void Setup(const Reward& reward, engine::Action<> onCollectClick);
  void Setup(const Reward& reward, engine::Action<> onCollectClick, float showDelay);
  using View::Hide;
  using View::Show;
  void Show(bool isInstant) override;
  void Hide() override;
  void OnContinueClick();

 protected:
  void Awake() override;

 private:
  void PlayShowTweens();
  engine::Task<> ShowAfter(float seconds, bool isInstant);
  engine::Task<> HideAfter(float seconds);

  float _showDelay = 0, _hideDelay = 0;
  engine::Ref<engine::PictureView> _hatImage;
  engine::Ref<engine::Button> _button;
  engine::Ref<engine::SceneObject> _titleTween, _hatTween, _collectTween;
  engine::Ref<engine::Group> _effectsTween;
  engine::Action<> _onCollectClick;
  Reward _reward;
  // Values at rest from the template, needed because an interrupted tween leaves others.
  engine::Vector3 _titleScale{1}, _hatScale{1}, _collectScale{1};
  float _effectsAlpha = 1;
  bool _isTaken = false;
  engine::MotionHandle _entrance;
  engine::CancelSource _waiting{*this};
};

}  // namespace quillmoor
