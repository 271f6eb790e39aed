#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A feature's place on the menu to which flies what the last level has earned for it. They collect in the
/// order in which they stand in the menu.
class MenuBadge : public engine::Component {
  WIRED
 public:
  virtual bool HasSomethingToCollect() const { return false; }
  /// Pay first, then show: the player may leave at any moment.
  virtual engine::Task<> Collect() { co_return; }
};

}  // namespace quillmoor
