#pragma once

#include "engine/Scene.h"

namespace engine {
class ModelView;
}

namespace quillmoor {

/// Keys and locks of one number have one colour, and their cells its paler tone.
void PaintPair(engine::SceneObject& item, engine::ModelView& floor, int index);

}  // namespace quillmoor
