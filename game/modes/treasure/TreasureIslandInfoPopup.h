#pragma once

#include "game/ui/InfoScreen.h"

namespace quillmoor {

class PlayerPicture;

/// What the way to the treasure is about.
class TreasureIslandInfoPopup : public InfoScreen {
  WIRED
 public:
  using InfoScreen::Show;
  void Show(bool isInstant) override;

 private:
  engine::Ref<PlayerPicture> _player;
};

}  // namespace quillmoor
