#pragma once

#include "game/ui/InfoScreen.h"

namespace engine {
class Label;
}

namespace quillmoor {

/// Explains the wand after the first win that counts for it.
class MagicWandInfoPanel : public InfoScreen {
  REFLECTED
 public:
  using InfoScreen::Hide;
  using InfoScreen::Show;
  void Show(bool isInstant) override;
  void Hide() override;

 private:
  engine::Ref<engine::Label> _firstText;
  engine::Ref<engine::SceneObject> _unlockArea{engine::Optional};
};

}  // namespace quillmoor
