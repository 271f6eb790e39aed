#include "engine/draw/Frame.h"

namespace engine {

void Frame::Clear() {
  views.clear(), meshes.clear(), particles.clear(), trails.clear();
  interface.quads.clear();
  interface.clips.resize(1);
}

}  // namespace engine
