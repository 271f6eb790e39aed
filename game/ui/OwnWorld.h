#pragma once

#include <string>
#include <vector>

#include "engine/Scene.h"

namespace engine {
class Camera;
class Canvas;
}  // namespace engine

namespace quillmoor {

/// For a screen that shows a whole world with a camera and a sun of its own. Its canvas carries this. While
/// it stands, the scene behind it is neither drawn nor touched; afterwards the world leaves the memory.
class OwnWorld : public engine::Component {
  WIRED
 public:
  engine::Ref<engine::SceneObject> World() const { return _world; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  std::string _scene;  // the world's template
  engine::Ref<engine::SceneObject> _world{engine::Optional};
  std::vector<engine::Ref<engine::Camera>> _otherCameras;
  std::vector<engine::Ref<engine::Canvas>> _otherCanvases;
};

}  // namespace quillmoor
