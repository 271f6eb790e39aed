#include "game/ui/motion/world/ParticleTrigger.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/world/WorldParticles.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ParticleTrigger, Component, ignoreLayers, particles)

void ParticleTrigger::Start() {
  const Ref<Collider> trigger = Owner().Find<Collider>();
  if (!trigger) return;
  trigger->onEnter.Add({*this, [this](Collider& other) {
                          if (!IsIgnored(other)) particles->Play();
                        }});
  trigger->onExit.Add({*this, [this](Collider& other) {
                         if (!IsIgnored(other)) particles->Stop();
                       }});
}

bool ParticleTrigger::IsIgnored(const Collider& other) const {
  return std::ranges::find(ignoreLayers, other.Owner().Layer()) != ignoreLayers.end();
}

}  // namespace quillmoor
