#pragma once

#include "engine/ui/Painter.h"

namespace engine {

/// Blurs and darkens everything behind a window, and catches the taps on it.
class Backdrop : public Painter {
  REFLECTED
 public:
  Colour colour{0.06f, 0.09f, 0.27f, 0.69f};
  bool CatchesTouches() const override { return true; }
  void Paint(Brush& brush, Rect area) override;
};

}  // namespace engine
