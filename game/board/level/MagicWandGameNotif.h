#pragma once

#include <vector>

#include "engine/Scene.h"

namespace engine {
class ClipPlayer;
}  // namespace engine

namespace quillmoor {

class LineScaler;

enum class LineScalerStyle { Ray, Bolt };

/// A wand that flies over the level at the start of a stage and hands out what a row of wins has earned.
class MagicWandGameNotif : public engine::Component {
  WIRED
 public:
  using Targets = std::vector<engine::Ref<engine::SceneObject>>;

  /// Until it has given everything. Nothing without a wand.
  static engine::Task<> ShowMagicWand(int stage);
  /// Until it has flown off.
  static bool IsShowing();

  /// Draws lines from its tip to things on the board.
  void SetMagicWandFxTarget(const Targets& newTargets, LineScalerStyle style, float rayTransitionDuration,
                            float rayActivationDuration);
  /// Plays one of the newer wand's clips, and ends with it.
  engine::Task<> PlayClip(std::string name);
  /// So many seconds, or until the player taps.
  engine::Task<> Moment(float seconds);
  /// The moment in which a clip throws the wand's magic.
  void Swing();

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Task<> Show(int stage);
  engine::Task<> Leave();
  bool IsHeldBack(int stage) const;
  engine::Task<> DrawLine(engine::Ref<LineScaler> line, engine::Ref<engine::SceneObject> target,
                          float transition, float activation, engine::CancelToken drawing);

  engine::Ref<engine::SceneObject> magicWandv3, magicWandv2;
  float magnetAnimationDelay = 2.1f;
  engine::Ref<engine::ClipPlayer> V3Animation;
  engine::Ref<engine::SceneObject> magicWandStart;
  std::vector<engine::Ref<LineScaler>> magicWandBolts, magicWandRays;
  engine::CancelSource _lines{*this};
  bool _isHurried = false;
};

}  // namespace quillmoor
