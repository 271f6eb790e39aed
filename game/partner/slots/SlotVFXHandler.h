#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Figure;
class ParticlesView;
}  // namespace engine

namespace quillmoor {

/// Celebrates three alike: each time it is switched on, its figure moves once in the pictures of the event's
/// look, with all particles. Then it switches itself off.
class SlotVFXHandler : public engine::Component {
  WIRED
 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  engine::Ref<engine::Figure> skeletonAnimation;
  std::vector<engine::Ref<engine::ParticlesView>> particleSystems;
  int _symbol = 0;  // whose pictures its parts "left", "middle" and "right" show
  std::string _win;
};

}  // namespace quillmoor
