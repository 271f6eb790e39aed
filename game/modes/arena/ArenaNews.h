#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// The menu tells that tickets are collected for the arena.
class ArenaNews : public MenuWindow {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
