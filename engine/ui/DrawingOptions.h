#pragma once

#include "engine/Scene.h"

namespace engine {

/// Lets the `Group` on its object fade as one image, so that lower layers do not shine through upper ones.
/// While it fades, the renderer has to copy the screen. Inside a branch that already fades as one image, this
/// component has no effect.
class OnePicture : public Component {
  REFLECTED
};

/// Exempts its object from the clipping of the list around it, for drawing and for touches, such as a card
/// that is pulled out of its row.
class Unclipped : public Component {
  REFLECTED
};

}  // namespace engine
