#pragma once

#include "game/ui/View.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// A ship waits: the player takes its prize and leaves the run, or goes on to the treasure.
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
