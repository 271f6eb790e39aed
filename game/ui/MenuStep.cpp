#include "game/ui/MenuStep.h"

namespace quillmoor {

using engine::Component;

COMPONENT(MenuStep, Component, _patience, _windows)

}  // namespace quillmoor
