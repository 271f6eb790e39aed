#pragma once

#include "game/ui/MenuBadge.h"

namespace quillmoor {

/// What won levels bring to the winners wheel's bar, beside which it stands.
class WheelBadge : public MenuBadge {
  WIRED
 public:
  bool HasSomethingToCollect() const override;
  engine::Task<> Collect() override;
};

}  // namespace quillmoor
