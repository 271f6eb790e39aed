#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// A finger on the middle of this button would press it: it stands on the screen, and nothing covers it.
bool IsReachable(const engine::SceneObject& button);

}  // namespace quillmoor
