#include "game/ui/collect/CollectParticles.h"

#include "engine/ui/ParticlesView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectParticles, Component)

void CollectParticles::LightUp() {
  Owner().SetActive(true);
  if (const Ref<ParticlesView> particles = Owner().Find<ParticlesView>()) particles->Play();
}

}  // namespace quillmoor
