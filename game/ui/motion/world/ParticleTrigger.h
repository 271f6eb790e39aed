#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Collider;
class WorldParticles;
}  // namespace engine

namespace quillmoor {

/// Plays particles while something is inside its trigger, such as splashes in a puddle.
class ParticleTrigger : public engine::Component {
  REFLECTED
 protected:
  void Start() override;

 private:
  bool IsIgnored(const engine::Collider& other) const;
  std::vector<std::string> ignoreLayers;
  engine::Ref<engine::WorldParticles> particles;
};

}  // namespace quillmoor
