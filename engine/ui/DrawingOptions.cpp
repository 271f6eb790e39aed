#include "engine/ui/DrawingOptions.h"

namespace engine {

COMPONENT(OnePicture, Component)
COMPONENT(Unclipped, Component)

}  // namespace engine
