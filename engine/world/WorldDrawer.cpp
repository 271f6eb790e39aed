#include "engine/world/WorldDrawer.h"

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

void WorldDrawer::Gather(Frame& frame) {
  for (const Camera* camera : Cameras()) frame.views.push_back(camera->View());
  if (frame.views.empty()) return;
  if (!Suns().empty()) {
    const Sun& sun = *Suns().back();
    const Lighting light{sun.from,
                         sun.sun * sun.brightness,
                         sun.above * sun.brightness,
                         sun.below * sun.brightness,
                         sun.Transform().Position(),
                         sun.shadowRange};
    for (View& view : frame.views) view.light = light;
  }
  for (const ModelView* model : Models()) model->AddTo(frame.meshes);
  for (const WorldParticles* particles : Particles()) particles->AddTo(frame.particles);
}

}  // namespace engine
