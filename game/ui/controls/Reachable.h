#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Returns true if a tap on the middle of `button` would press it, because it is active and nothing covers
/// it.
bool IsReachable(const engine::SceneObject& button);

}  // namespace quillmoor
