#pragma once

#include "engine/ui/Painter.h"

namespace quillmoor {

/// Fades a backdrop in and out, whatever it shows.
class BackGradient : public engine::Component {
  REFLECTED
 public:
  /// Remembers how strong the backdrop is.
  void Attach();
  void Show();
  /// The object stays switched on; taps go through it then.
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
