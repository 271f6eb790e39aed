#include "game/ui/rewards/CollectSlots.h"

namespace quillmoor {

using namespace engine;

COMPONENT(CollectSlots, Component, slots)

Ref<SceneObject> CollectSlots::At(int index) const {
  const bool isThere = index >= 0 && static_cast<size_t>(index) < slots.size();
  return isThere ? slots[index] : Ref<SceneObject>();
}

}  // namespace quillmoor
