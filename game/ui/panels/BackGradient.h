#pragma once

#include "engine/ui/Painter.h"

namespace quillmoor {

/// Fades a backdrop in and out.
class BackGradient : public engine::Component {
  REFLECTED
 public:
  /// Saves the backdrop's current opacity as the one to which `Show` fades.
  void Attach();
  void Show();
  /// Fades the backdrop out. Its object stays active, but lets taps through.
  void Hide();

  float showDuration = 0.3f;
  float hideDuration = 0.1f;

 protected:
  void Awake() override { Attach(); }
  void OnEnable() override;

 private:
  bool showOnEnable = false;
  engine::Ref<engine::Group> _gradient{engine::Optional};
  float _fullAlpha = 1;
  engine::MotionHandle _gradientHandle;
};

}  // namespace quillmoor
