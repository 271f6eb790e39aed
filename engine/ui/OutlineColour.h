#pragma once

#include "engine/ui/Painter.h"

namespace engine {

/// Gives the outlines of the texts after it another colour, if their style takes it from the look that they
/// stand on: `outline="5 look"`.
class OutlineColour : public Painter {
  WIRED
 public:
  std::optional<Colour> colour;
  void Paint(Brush& brush, Rect area) override;
};

}  // namespace engine
