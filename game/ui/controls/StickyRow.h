#pragma once

#include "engine/Scene.h"

namespace engine {
class RecycledList;
}

namespace quillmoor {

/// Keeps the player's own row of a long list visible: the row scrolls with the list, but stops at the edge
/// when its place is out of sight. Put it in a box that covers the list. A drag on the row scrolls the list,
/// and a touch stops it.
class StickyRow : public engine::Component {
  REFLECTED
 public:
  /// The row's index in the list; a fraction while the row moves between two.
  float place = 0;
  /// Scrolls the list at once so that `place` is in its middle.
  void CentreList();

 protected:
  void Awake() override;
  void LateUpdate() override;

 private:
  engine::Ref<engine::RecycledList> _list;
};

}  // namespace quillmoor
