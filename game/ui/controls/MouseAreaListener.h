#pragma once

#include "engine/ui/Input.h"

namespace quillmoor {

/// Reports touches on its box with their position, from 0 to 1 in each direction.
class MouseAreaListener : public engine::TouchTarget {
  REFLECTED
 public:
  struct MouseEventData {
    engine::Vector2 normalizedPosition{0};
    int button = 0;
  };
  using MouseEvent = engine::Event<const MouseEventData&>;
  MouseEvent OnMouseDown, OnMouseUp, OnMouseEnter, OnMouseLeave, OnMouseClick, OnMouseMove;
  void RemoveAllListeners();

  bool IsDraggable() const override { return true; }
  void OnTouchEnter(engine::Touch& touch) override { OnMouseEnter(At(touch)); }
  void OnTouchExit(engine::Touch& touch) override { OnMouseLeave(At(touch)); }
  void OnTouchDown(engine::Touch& touch) override { OnMouseDown(At(touch)); }
  void OnTouchUp(engine::Touch& touch) override { OnMouseUp(At(touch)); }
  void OnTouchClick(engine::Touch& touch) override { OnMouseClick(At(touch)); }
  void OnDrag(engine::Touch& touch) override { OnMouseMove(At(touch)); }

 private:
  MouseEventData At(const engine::Touch& touch) const;
};

}  // namespace quillmoor
