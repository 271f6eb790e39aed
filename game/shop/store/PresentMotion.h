#pragma once

namespace engine {
class SceneObject;
}

namespace quillmoor {

class ShopGoods;

/// How a window that sells a present comes to life: what is in it pops up piece by piece, the window pulses
/// once, and its badge rocks for as long as it is open.
class PresentMotion {
 public:
  static void Play(engine::SceneObject& window, engine::SceneObject& badge, const ShopGoods& goods);
};

}  // namespace quillmoor
