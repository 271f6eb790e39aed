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
  /// What has arrived still counts up on the badges.
  bool IsCounting() const { return engine::Clock::Now() < _counted; }

 private:
  engine::Task<bool> Collect(engine::Ref<MenuBadge> badge) const;

  float _badgePatience = 5;  // seconds; then the menu goes on without it
  float _between = 0.2f;
  float _counting = 1.2f;  // seconds after the last one has arrived
  double _counted = 0;
};

}  // namespace quillmoor
