#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// The people of a building. They come out when it is finished.
class TownsfolkGroup : public engine::Component {
  WIRED
 public:
  /// Where the building's node "Townsfolk" is, else before its door. They stay inside until `PopOut`.
  static TownsfolkGroup& Make(engine::SceneObject& building);
  void PopOut(bool isAnimated);

 private:
  std::vector<engine::Ref<engine::SceneObject>> folks;
};

}  // namespace quillmoor
