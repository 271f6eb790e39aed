#include "game/ui/MenuStep.h"

namespace quillmoor {

using engine::Component;

COMPONENT(MenuStep, Component, _timeout, _windows)

}  // namespace quillmoor
