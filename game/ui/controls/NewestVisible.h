#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Returns true if no group above the object is fully transparent.
bool IsSeen(const engine::SceneObject& object);

/// Returns the newest visible component of a class, for instance to choose one of several coin counters. If
/// none is visible, returns the newest one on a page or window that is still hidden. Returns null if there is
/// none at all.
template <class C>
engine::Ref<C> NewestVisible() {
  engine::Ref<C> last, hidden;
  for (const engine::Ref<C>& each : engine::FindAll<C>()) (IsSeen(each->Owner()) ? last : hidden) = each;
  return last ? last : hidden;
}

}  // namespace quillmoor
