#pragma once

#include "engine/ui/Box.h"

namespace quillmoor {

/// Where a box of the interface stands.
class RectTransformExtensions {
 public:
  static engine::Rect GetWorldRect(const engine::Box& box) {
    const auto corner = [&box](engine::Vector2 local) {
      return engine::Vector2(box.Transform().ToWorld({local, 0}));
    };
    return {corner(box.Area().min), corner(box.Area().max)};
  }
  /// In pixels from the bottom left of the screen.
  static engine::Rect GetScreenRect(const engine::Box& box) { return {box.Corners()[0], box.Corners()[2]}; }
};

}  // namespace quillmoor
