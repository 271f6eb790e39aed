#pragma once

#include "engine/Scene.h"
#include "engine/world/ModelView.h"
#include "engine/world/WorldParticles.h"

namespace engine {
class Animator;
}

namespace quillmoor {

/// The little character that a block is: its colour, its face and how it moves. The rules tell it how it
/// feels.
class BlockFigure : public engine::Component {
  WIRED
 public:
  enum class Mood : uint8_t { Awake, Bored, Asleep };

  void SetColour(engine::Colour colour);
  engine::Colour Colour() const { return _colour; }
  void SetMood(Mood mood);
  Mood CurrentMood() const { return _mood; }
  /// Small letters "z z" rise above it.
  void SetSnoring(bool isSnoring) { _sleep->SetActive(isSnoring); }

  /// Runs along these places of the world.
  engine::Task<> Walk(std::vector<engine::Vector3> way, float cellsASecond);
  /// From where it is, in an arc, with a happy face.
  engine::Task<> JumpTo(engine::Vector3 world, float height, float seconds);
  /// It cannot go: a short shake of the head.
  void Refuse();
  engine::Task<> Pop();
  void Land();
  float facePitch = 52;

 protected:
  void Awake() override;
  void Update() override;

 private:
  void ShowFace();
  void LookAround();
  engine::Ref<engine::Animator> _figure;
  engine::Ref<engine::ModelView> _model;
  engine::Ref<engine::WorldParticles> _dust;
  engine::Ref<engine::SceneObject> _sleep;
  engine::Colour _colour;
  Mood _mood = Mood::Awake;
  int _glance = 0;  // which of its mood's faces it shows
  float _untilGlance = 1;
  bool _isWalking = false, _isWorried = false;
  uint32_t _chance = 1;
  engine::CancelSource _moving{*this};
};

}  // namespace quillmoor
