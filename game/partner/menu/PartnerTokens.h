#pragma once

#include "game/ui/MenuBadge.h"

namespace quillmoor {

/// Grants the tokens of won levels, and lets them fly to the partner event's badge if that is visible. Place
/// it on an object that is always active.
class PartnerTokens : public MenuBadge {
  REFLECTED
 public:
  bool HasSomethingToCollect() const override;
  engine::Task<> Collect() override;
};

}  // namespace quillmoor
