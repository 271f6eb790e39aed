#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class WorldParticles;
}

namespace quillmoor {

/// The round door of a room. Found gems sit in its slots; when all are there, it comes forward and rolls
/// away. It looks along its own z.
class LOGemHuntDoor : public engine::Component {
  WIRED
 public:
  engine::Task<> AnimateOpen();
  /// By the gem's number, from 1.
  engine::Ref<engine::SceneObject> Slot(int gem) const { return gemSlots.at(static_cast<size_t>(gem - 1)); }

 protected:
  void Awake() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> gemSlots;
  engine::Ref<engine::WorldParticles> _openingParticles;
  float _slotsRadius = 0.8f;
  std::string _sound = "sounds/mine-door";
};

}  // namespace quillmoor
