#pragma once

#include <vector>

#include "engine/ui/Painter.h"

namespace engine {

/// Shows parts of other screens once more, in front of all that lies between, and lets fingers reach them
/// there. They stay where they are, so nothing has to be put back.
class Spotlight : public Painter {
  WIRED
 public:
  /// The last one lies in front.
  std::vector<Ref<Box>> lit{Ref<Box>(Optional)};
  /// Off: they are only seen, and a finger meets what lies behind.
  bool isReachable = true;

  /// Not hidden, and on a screen that has not faded out.
  static bool CanShow(const Ref<Box>& box) { return box && AlphaOf(*box) > 0.002f; }
  void Paint(Brush& brush, Rect area) override;

 private:
  static float AlphaOf(const Box& box);
};

}  // namespace engine
