#pragma once

#include "game/ui/MenuBadge.h"

namespace quillmoor {

/// What won levels bring to a timed event, beside whose badge it stands.
class LiveOpTokens : public MenuBadge {
  WIRED
 public:
  bool HasSomethingToCollect() const override;
  engine::Task<> Collect() override;
};

}  // namespace quillmoor
