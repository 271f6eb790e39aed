#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}

namespace quillmoor {

class OpenDetailsButton;
class UnlockableProp;

/// The bubble beside the building in work. It tells how many blocks are missing, and climbs with the
/// building.
class RemainingText : public engine::Component {
  WIRED
 public:
  static RemainingText& Make(const UnlockableProp& building);
  /// Beside a place in the world, on the side with more room.
  void Show(int blocks, engine::Vector3 place, float distance);

 private:
  engine::Ref<engine::Label> textField;
  engine::Ref<engine::SceneObject> moveParent, _caretLeft, _caretRight;
  engine::Ref<OpenDetailsButton> _gift;  // which missions pay for the building
};

}  // namespace quillmoor
