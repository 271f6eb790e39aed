#include "engine/ui/Branches.h"

namespace engine {

COMPONENT(OnePicture, Component)
COMPONENT(Uncut, Component)

}  // namespace engine
