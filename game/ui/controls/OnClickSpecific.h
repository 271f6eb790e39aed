#pragma once

#include "engine/ui/Input.h"

namespace quillmoor {

/// Hears of fingers on its own box, but not on what lies on it.
class OnClickSpecific : public engine::TouchTarget {
  WIRED
 public:
  engine::Event<> onPointerDown, onPointerUp, onPointerClick;

  void OnTouchDown(engine::Touch& touch) override { Tell(touch, onPointerDown); }
  void OnTouchUp(engine::Touch& touch) override { Tell(touch, onPointerUp); }
  void OnTouchClick(engine::Touch& touch) override { Tell(touch, onPointerClick); }

 private:
  void Tell(const engine::Touch& touch, engine::Event<>& event);
  bool _isOwn = false;  // the finger came down on the box itself
};

}  // namespace quillmoor
