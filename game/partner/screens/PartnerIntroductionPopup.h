#pragma once

#include "game/ui/Popup.h"

namespace engine {
class PictureView;
}

namespace quillmoor {

/// Popup that introduces a new partner event.
class PartnerIntroductionPopup : public Popup {
  REFLECTED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;
  void OnContinueButton();

 private:
  void Enter();
  engine::Ref<engine::PictureView> _illustration;
  engine::Ref<engine::Group> _popup;
  engine::Ref<engine::SceneObject> _titleAnimation;  // grows when it is switched on
  engine::Ref<engine::SceneObject> _closeButton;
  engine::MotionHandle _entrance;
};

}  // namespace quillmoor
