#include "engine/ui/Branches.h"

namespace engine {

COMPONENT(OnePicture, Component)
COMPONENT(Unclipped, Component)

}  // namespace engine
