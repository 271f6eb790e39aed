#include "engine/world/WorldDrawer.h"

#include <algorithm>

#include "engine/world/WorldParticles.h"

namespace engine {

std::vector<ModelView*>& WorldDrawer::Models() {
  static std::vector<ModelView*> models;
  return models;
}
std::vector<Camera*>& WorldDrawer::Cameras() {
  static std::vector<Camera*> cameras;
  return cameras;
}
std::vector<Sun*>& WorldDrawer::Suns() {
  static std::vector<Sun*> suns;
  return suns;
}
std::vector<WorldParticles*>& WorldDrawer::Particles() {
  static std::vector<WorldParticles*> particles;
  return particles;
}

namespace {

const SceneObject* RootOf(const Component& component) {
  const SceneObject* object = &component.Owner();
  while (const Ref<SceneObject> parent = object->Parent()) object = parent.Get();
  return object;
}

template <class Test>
const Sun* LatestSun(const Test& test) {
  const auto& suns = WorldDrawer::Suns();
  const auto found =
      std::find_if(suns.rbegin(), suns.rend(), [&](const Sun* sun) { return test(RootOf(*sun)); });
  return found == suns.rend() ? nullptr : *found;
}

/// Returns the sun with the same root object as the camera, or null.
const Sun* OwnSun(const Camera& camera) {
  return LatestSun([root = RootOf(camera)](const SceneObject* other) { return other == root; });
}

/// Returns the sun for cameras that have none of their own: one that shares its root with no camera,
/// otherwise that of the main camera.
const Sun* CommonSun() {
  const Sun* sun = LatestSun([](const SceneObject* root) {
    return std::ranges::none_of(WorldDrawer::Cameras(), [&](const Camera* c) { return RootOf(*c) == root; });
  });
  const Ref<Camera> main = Camera::Main();
  return sun || !main ? sun : OwnSun(*main);
}

}  // namespace

void WorldDrawer::Gather(Frame& frame) {
  const Sun* common = CommonSun();
  for (const Camera* camera : Cameras()) {
    View& view = frame.views.emplace_back(camera->View());
    const Sun* own = OwnSun(*camera);
    if (own || common) view.light = (own ? own : common)->Light();
  }
  if (frame.views.empty()) return;
  for (const ModelView* model : Models()) model->AddTo(frame.meshes);
  for (const WorldParticles* particles : Particles()) particles->AddTo(frame.particles);
}

}  // namespace engine
