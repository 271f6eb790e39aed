#pragma once

#include "game/ui/InfoScreen.h"

namespace quillmoor {

/// Lists what the tiers of the wand give.
class MagicWandv3InfoPopup : public InfoScreen {
  REFLECTED
 public:
  using InfoScreen::Show;
  void Show(bool isInstant) override;

 private:
  std::string _row = "wand/wand-tier";
  engine::Ref<engine::SceneObject> _rows;
};

}  // namespace quillmoor
