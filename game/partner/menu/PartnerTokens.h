#pragma once

#include "game/ui/MenuBadge.h"

namespace quillmoor {

/// The tokens of won levels become the player's, and fly to the partner event's place on the menu when it
/// shows. So this stands where it is always switched on.
class PartnerTokens : public MenuBadge {
  WIRED
 public:
  bool HasSomethingToCollect() const override;
  engine::Task<> Collect() override;
};

}  // namespace quillmoor
