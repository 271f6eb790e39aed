#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// The lamps on a wheel's rim: two lights chase each other round, each as long as several lamps.
class SpinnerLights : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
  void Update() override;

 private:
  void Draw();

  std::vector<engine::Ref<engine::SceneObject>> lights;  // groups of lamps that light up together
  float _lit = 1.6f, _unlit = 0.66f;
  float lightDuration = 0.14f;
  int lightIndex = 0, lightIndex2 = 4;
  double _lastLightTime = 0;
};

}  // namespace quillmoor
