#pragma once

#include <string>

#include "engine/ui/Button.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// A button with one look for when it is on and, maybe, another one for when it is off. It is squeezed by a
/// click.
class GenericButton : public engine::Button {
  WIRED
 public:
  static constexpr float TWEEN_DURATION = 0.1f;

  void SetAsEnabled();
  void SetAsDisabled();
  /// None when the look holds no text.
  engine::Ref<engine::Label> GetEnabledText() const;
  engine::Ref<engine::Label> GetDisabledText() const;

  /// Somebody else chooses the looks.
  bool ignoreStateTransitions = false;
  bool animate = true;

  void OnTouchClick(engine::Touch& touch) override;

 protected:
  void OnEnable() override;
  void ShowInteractable(bool isInteractable) override;
  engine::Ref<engine::LookPainter> Face() const override;

 private:
  void Squeeze();
  engine::Ref<engine::SceneObject> _enabledGroup;
  engine::Ref<engine::SceneObject> _disabledGroup{engine::Optional};
  engine::MotionHandle _sequence;
};

}  // namespace quillmoor
