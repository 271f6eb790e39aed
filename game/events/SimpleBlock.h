#pragma once

#include "engine/Scene.h"

namespace engine {
class ClipPlayer;
class WorldParticles;
}  // namespace engine

namespace quillmoor {

class BlockAppearanceController;
struct LiveOpPlayer;

/// The block that stands for a racer in the worlds of the events. It always looks at the camera.
class SimpleBlock : public engine::Component {
  WIRED
 public:
  /// With its skin and its hat; the player's is larger, between an arrow and a ring on the ground.
  void ShowAs(const LiveOpPlayer& player);
  void Idle();
  void Walk();
  void Cheer();
  /// By both hands, on a bar above its head.
  void Hang();
  // Only the player has them.
  void ShowRing(bool isShown);
  void ShowCaret(bool isShown);
  void SetCaretVerticalOffset(float yOffset);

 private:
  void Play(const std::string& clip, bool hasTrail);

  engine::Ref<BlockAppearanceController> figure;
  engine::Ref<engine::ClipPlayer> _body;
  engine::Ref<engine::SceneObject> ring, caret;
  engine::Ref<engine::WorldParticles> trailParticles;
  float _playerScale = 1.3f;
  std::string _idleClip = "clips/block-stand", _walkClip = "clips/block-walk", _joyClip = "clips/block-cheer",
              _hangClip = "clips/block-hang";
  bool _isPlayer = false;
};

}  // namespace quillmoor
