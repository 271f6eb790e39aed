#pragma once

#include <string>

#include "engine/Scene.h"

namespace quillmoor {

/// Changes the theme of a screen, even while it is open: of its looks, its texts, and everything with a
/// `Recolorable`.
class RecolorableGroup : public engine::Component {
  REFLECTED
 public:
  void ApplyTheme(const std::string& theme);
  void ApplyForcedTheme() { ApplyTheme(forcedTheme); }

 private:
  std::string forcedTheme;
};

}  // namespace quillmoor
