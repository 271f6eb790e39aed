#pragma once

#include "game/board/powerups/CraneTargets.h"
#include "game/board/powerups/PowerUp.h"

namespace engine {
class AudioSource;
}

namespace quillmoor {

/// Fetches a block that cannot leave by itself and sets it down on its own spot, which has a way out.
class Crane : public PowerUp {
  WIRED
 public:
  /// Where the block is that it fetches.
  enum class CraneTargetBlockAnimationState : uint8_t { AtSource, MovingToDestination, AtDestination };

  PowerUpType Type() const override { return PowerUpType::Crane; }
  engine::Task<bool> Activate(engine::Ref<Grid> grid) override;
  /// It has claimed a hidden block that it has not taken out yet: the board is not cleared.
  bool HasBlocksLeft() override;

  // The moments of its clip. Each counts once.
  void AttachBlockToPlunge();
  void DetachBlockFromPlunge();

 private:
  engine::Task<> Fetch(engine::Ref<Grid> grid);
  void ReachFor(engine::Vector3 place);
  engine::Ref<Block> GetChosenBlock();
  Block& CreateBlock(const GridItem& from);

  engine::Ref<engine::SceneObject> _animatedState, _plungeBlockAttachment;
  engine::Ref<engine::SceneObject> _reach, _hook, _steady;
  engine::Ref<engine::AudioSource> _craneStartSound, _cranePickupBlockSound, _craneArriveSound;
  engine::Ref<Block> _targetBlock{engine::Optional};
  CraneTarget _target;
  CraneTargetBlockAnimationState craneTargetBlockAnimationState = CraneTargetBlockAnimationState::AtSource;
};

}  // namespace quillmoor
