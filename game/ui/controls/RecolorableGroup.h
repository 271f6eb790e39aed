#pragma once

#include <string>

#include "engine/Scene.h"

namespace quillmoor {

/// Gives a screen another event's colours, also while the player looks at it: its looks and texts, and
/// everything with a `Recolorable`.
class RecolorableGroup : public engine::Component {
  REFLECTED
 public:
  void ApplyTheme(const std::string& theme);
  void ApplyForcedTheme() { ApplyTheme(forcedTheme); }

 private:
  std::string forcedTheme;
};

}  // namespace quillmoor
