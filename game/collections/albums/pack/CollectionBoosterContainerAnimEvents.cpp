#include "game/collections/albums/pack/CollectionBoosterContainerAnimEvents.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundDevice.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectionBoosterContainerAnimEvents, Component, _animator, _scraps)
OPERATIONS(CollectionBoosterContainerAnimEvents, EventCardInstantiation, EventCardAnimation, Scatter)

void CollectionBoosterContainerAnimEvents::SetCallbacks(Action<> instantiationCallback,
                                                        Action<> animationCallback) {
  _instantiationCallback = std::move(instantiationCallback);
  _animationCallback = std::move(animationCallback);
}

void CollectionBoosterContainerAnimEvents::Scatter() {
  _scraps->SetActive(true);
}

void CollectionBoosterContainerAnimEvents::PlayOpenAnimation() {
  _animator->Trigger("Open");
  SoundDevice::Current()->Play("sounds/pack-tears");
}
void CollectionBoosterContainerAnimEvents::PlayHideBooster() {
  _animator->Trigger("Hide");
}
void CollectionBoosterContainerAnimEvents::PlayHiddenBooster() {
  _animator->Trigger("Hidden");
}

}  // namespace quillmoor
