#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class Figure;
class ParticlesView;
}  // namespace engine

namespace quillmoor {

/// Effect for three equal symbols. When it is enabled, it plays its animation once, with the images of the
/// event's theme and all particles, and then disables itself.
class SlotVFXHandler : public engine::Component {
  REFLECTED
 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  engine::Ref<engine::Figure> skeletonAnimation;
  std::vector<engine::Ref<engine::ParticlesView>> particleSystems;
  int _symbol = 0;  // its image is shown by the parts "left", "middle" and "right"
  std::string _win;
};

}  // namespace quillmoor
