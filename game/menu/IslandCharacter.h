#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class ClipPlayer;
}

namespace quillmoor {

/// A character on the menu's island: it looks about, hops, walks to a free place, and jumps when the player
/// taps it.
class IslandCharacter : public engine::Component {
  REFLECTED
 protected:
  void Awake() override;
  void Start() override;
  void Update() override;

 private:
  engine::Task<> RunIdleBehaviour();
  engine::Task<> Hop();
  engine::Task<> Stroll();
  bool IsWayFree(engine::Vector3 to) const;
  /// Returns true if the character is drawn at this point of the screen.
  bool IsAt(engine::Vector2 place) const;

  engine::Vector3 _least{-1.6f, 0, 1.0f}, _most{2.1f, 0, 3.0f};  // corners of the area in which it walks
  float _speed = 0.9f;
  engine::Ref<engine::ClipPlayer> _body{engine::Optional};
  engine::Vector3 _goal{0};
  float _restAngle = 0;
  engine::CancelSource _behaviour{*this};
};

}  // namespace quillmoor
