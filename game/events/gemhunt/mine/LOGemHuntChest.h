#pragma once

#include "engine/Scene.h"

namespace engine {
class WorldParticles;
}

namespace quillmoor {

/// Holds the prize of the room before. It is closed until the player has come in.
class LOGemHuntChest : public engine::Component {
  WIRED
 public:
  engine::Task<> OpenAsync();

 private:
  engine::Ref<engine::SceneObject> _lid, _light;
  engine::Ref<engine::WorldParticles> _sparkles;
  std::string _sound = "sounds/mine-chest";
};

}  // namespace quillmoor
