#pragma once

#include "engine/Scene.h"

namespace engine {

/// Lets the group on its object fade as if it were one picture, so that lower layers do not shine through
/// upper ones. It costs a copy of the screen while it fades; a branch inside another one fades part by part.
class OnePicture : public Component {
  WIRED
};

/// Shows its object, and lets fingers reach it, outside the list that cuts off everything else, such as a
/// card that is pulled out of its row.
class Uncut : public Component {
  WIRED
};

}  // namespace engine
