#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Nothing above it is wholly faded.
bool IsSeen(const engine::SceneObject& object);

/// Of several counters of the same thing, the one that came last. Pages and windows that wait unseen have
/// counters, too: they count only when there is no other.
template <class C>
engine::Ref<C> LastSeen() {
  engine::Ref<C> last, hidden;
  for (const engine::Ref<C>& each : engine::FindAll<C>()) (IsSeen(each->Owner()) ? last : hidden) = each;
  return last ? last : hidden;
}

}  // namespace quillmoor
