#include "game/ui/OwnWorld.h"

#include "engine/content/Template.h"
#include "engine/ui/Interface.h"
#include "engine/world/Camera.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OwnWorld, Component, _scene)

namespace {

/// Position of the world, so far away that no other world casts a shadow into it.
constexpr Vector3 kFarAway{0, -1000, 0};

}  // namespace

void OwnWorld::OnEnable() {
  while (const Ref<Camera> camera = Camera::Main()) {
    _otherCameras.push_back(camera);
    camera->SetEnabled(false);
  }
  const int order = Owner().Find<Canvas>()->Order();
  for (const Ref<Canvas>& canvas : Interface::Current().Canvases()) {
    if (canvas->Order() >= order) continue;
    _otherCanvases.push_back(canvas);
    canvas->SetEnabled(false);
  }
  SceneObject& world = Template::Load(_scene)->MakeCopy();
  world.Transform().SetPosition(kFarAway);
  world.SetActive(true);
  _world = world;
}

void OwnWorld::OnDisable() {
  if (_world) Destroy(std::exchange(_world, nullptr));
  for (const Ref<Camera>& camera : std::exchange(_otherCameras, {})) {
    if (camera) camera->SetEnabled(true);
  }
  for (const Ref<Canvas>& canvas : std::exchange(_otherCanvases, {})) {
    if (canvas) canvas->SetEnabled(true);
  }
}

}  // namespace quillmoor
