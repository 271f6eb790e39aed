#pragma once

#include "game/ui/View.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// Popup at a stage with a ship: the player can take the ship's prize and leave the run, or continue to the
/// treasure.
class TreasureIslandEscapePopup : public View {
  REFLECTED
 public:
  void Setup(engine::Action<bool> onEscape);
  void OnEscapeClick() { Choose(true); }
  void OnContinueClick() { Choose(false); }

 private:
  void Choose(bool isEscape);

  engine::Ref<engine::Label> _prizeText;
  engine::Ref<engine::PictureView> _prizeIcon;
  engine::Action<bool> _onEscapeClick;
};

}  // namespace quillmoor
