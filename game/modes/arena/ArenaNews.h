#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu tells that tickets are collected for the arena.
class ArenaNews : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
