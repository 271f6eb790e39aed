#pragma once

#include "engine/Scene.h"

namespace engine {
class RecycledList;
}

namespace quillmoor {

/// The player's own row of a long list. It lies over its place in the list and moves with it; when that is
/// out of sight, the row waits at the edge behind which its place is. It stands in a box that covers the
/// list.
class FloatingRow : public engine::Component {
  WIRED
 public:
  /// An entry of the list; between two of them while the row moves.
  float place = 0;
  /// Scrolls the list until the place is in the middle of it, at once.
  void CentreList();

 protected:
  void LateUpdate() override;

 private:
  engine::Ref<engine::RecycledList> _list;
};

}  // namespace quillmoor
