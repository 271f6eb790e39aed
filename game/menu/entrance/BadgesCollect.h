#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

class MenuBadge;

/// What the last level has earned flies to the badges, one shortly after the other, in the order in which
/// they stand in the menu.
class BadgesCollect : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  engine::Task<bool> Collect(engine::Ref<MenuBadge> badge) const;

  float _badgePatience = 5;  // seconds; then the menu goes on without it
  float _between = 0.2f;
};

}  // namespace quillmoor
