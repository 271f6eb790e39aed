#pragma once

#include "engine/ui/Input.h"

namespace engine {

/// Slider that the player can drag, or progress bar that only shows a value.
class Slider : public TouchTarget {
  REFLECTED
 public:
  float Value() const { return _value; }
  /// Sets the value, clamped to the range of the slider.
  void SetValue(float value);
  void SetEnds(float least, float most);
  Motion<float> ValueTo(float value, float seconds);
  Event<float> onChanged;

  bool IsDraggable() const override { return _canDrag; }
  void OnTouchDown(Touch& touch) override;
  void OnDrag(Touch& touch) override;

 protected:
  void LateUpdate() override;

 private:
  void Follow(const Touch& touch);
  void Show();
  Ref<Box> _fill;
  Ref<Box> _handle{Optional};
  float _value = 0, _least = 0, _most = 1;
  bool _canDrag = false;
  Vector2 _shownSize{-1};
};

}  // namespace engine
