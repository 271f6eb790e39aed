#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

/// Popup that explains the arena step by step.
class AllStarArenaTutorial : public Popup {
  REFLECTED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;
};

}  // namespace quillmoor
