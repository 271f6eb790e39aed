#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class ClipPlayer;
}

namespace quillmoor {

/// The banner that warns of a hard level before it begins.
class DifficultyUI : public engine::Component {
  WIRED
 public:
  /// Ends when the banner has gone; at once in an ordinary level.
  engine::Task<> Show();

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;
  static void Switch(const Objects& objects, bool isOn);

  engine::Ref<engine::ClipPlayer> _animation;
  Objects _hardGameObjects, _superHardGameObjects;
};

}  // namespace quillmoor
