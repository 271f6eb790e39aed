#pragma once

#include "game/ui/Popup.h"

namespace engine {
class Label;
class StageView;
}  // namespace engine

namespace quillmoor {

class CountdownLabel;
class UIProgressBarSliced;

/// Greets the player before the arena: how many tickets its gates still need, or, with all of them, the way
/// in.
class AllStarArenaIntroductionPopup : public Popup {
  WIRED
 public:
  using View::Show;
  void Show(bool isInstant) override;

  // Buttons.
  void Close();
  /// The gates open, and with them the arena.
  void Continue();
  void Explain();

 private:
  engine::Task<> OpenGates();

  engine::Ref<engine::StageView> _stage;
  engine::Ref<engine::SceneObject> _lockedContainer, _buttonContainer, _closeButton;
  engine::Ref<engine::Label> _lockedText;
  engine::Ref<CountdownLabel> _time;
  engine::Ref<UIProgressBarSliced> _slider;
  std::string _introClip = "clips/arena-opens";
  bool _isAnimationPlaying = false;
};

}  // namespace quillmoor
