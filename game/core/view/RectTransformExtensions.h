#pragma once

#include "engine/ui/Box.h"

namespace quillmoor {

/// The area of a box that is not turned, in pixels from the bottom left of the screen. That is also the world
/// of the interface.
class RectTransformExtensions {
 public:
  static engine::Rect GetScreenRect(const engine::Box& box) { return {box.Corners()[0], box.Corners()[2]}; }
  static engine::Rect GetWorldRect(const engine::Box& box) { return GetScreenRect(box); }
};

}  // namespace quillmoor
