#include "game/core/LevelListener.h"

namespace quillmoor {

using engine::Component;

COMPONENT(LevelListener, Component)

}  // namespace quillmoor
