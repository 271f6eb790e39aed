#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// The inhabitants of a building. They come out when it is finished.
class TownsfolkGroup : public engine::Component {
  REFLECTED
 public:
  /// Creates the inhabitants at the building's node "Townsfolk", or else in front of its door. They stay
  /// hidden until `PopOut`.
  static TownsfolkGroup& Make(engine::SceneObject& building);
  void PopOut(bool isAnimated);

 private:
  std::vector<engine::Ref<engine::SceneObject>> folks;
};

}  // namespace quillmoor
