#include "game/ui/MenuBadge.h"

namespace quillmoor {

using engine::Component;

COMPONENT(MenuBadge, Component)

}  // namespace quillmoor
