#pragma once

#include "engine/Scene.h"

namespace engine {
class Camera;
class Group;
}  // namespace engine

namespace quillmoor {

class BlockAppearanceController;
class CountdownLabel;

/// 3D scene of the arena in the menu. It replaces the island and has its own sky.
class ArenaWorld : public engine::Component {
  REFLECTED
 public:
  struct Sky {
    engine::Colour top, bottom;
  };
  static Sky CurrentSky();
  /// Replaces the island. `island` is the sky to restore later; it is passed in, because the current sky may
  /// still be fading after the previous visit.
  void Rise(const Sky& island, bool isInstant);
  /// Restores the island and destroys this object.
  void Leave();
  /// Returns the heading with the arena's name and its remaining time.
  engine::Ref<engine::Group> heading() const { return _heading; }

 protected:
  void OnEnable() override;
  void OnDestroy() override;

 private:
  void ChangeSky(const Sky& sky, float seconds);
  void RestoreIsland();

  engine::Ref<engine::SceneObject> _arena;
  engine::Ref<BlockAppearanceController> _player;
  engine::Ref<CountdownLabel> _time;
  engine::Ref<engine::Group> _heading;
  engine::Colour _top{0.231f, 0.165f, 0.62f}, _bottom{1, 0.612f, 0.784f};
  float _seconds = 0.4f, _depth = 2;

  engine::Ref<engine::SceneObject> _island{engine::Optional};
  engine::Ref<engine::Camera> _camera{engine::Optional};
  Sky _islandSky;
};

}  // namespace quillmoor
