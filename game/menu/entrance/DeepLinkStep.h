#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Opens the screen of the deep link with which the player has started the game, as one of the menu's queued
/// popups.
class DeepLinkStep : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
