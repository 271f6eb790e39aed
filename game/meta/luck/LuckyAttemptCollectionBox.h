#pragma once

#include <vector>

#include "engine/Scene.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Animator;
}

namespace quillmoor {

class CollectUI;

/// A drawer at the edge of a level's screen. It shows up when the board pays rewards, and leaves with the
/// last.
class LuckyAttemptCollectionBox : public engine::Component {
  WIRED
 public:
  /// From a place in the parent. Nothing shows outside a level.
  static void FlyRewardToBox(const Reward& reward, engine::Vector3 startPosition,
                             engine::SceneObject& parent);
  /// From a place on the board, side by side.
  static void FlyFromBoard(const std::vector<Reward>& rewards, engine::Vector3 place);
  /// Some are still in the air.
  static bool IsCollecting();

 protected:
  void Awake() override;

 private:
  engine::Task<> Fly(Reward reward, engine::Vector3 start);
  engine::Task<> DropIntoBox(engine::Ref<CollectUI> item);
  void Open();
  engine::Task<> Close();

  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::SceneObject> _rewardTarget;
  float _particleScale = 1.3f;
  float _particleSpawnDuration = 0.5f, _particleFlyingToMidDuration = 0.5f,
        _particleFlyingToBoxDuration = 0.3f;  // seconds
  float _delayBetweenMultipleRewards = 0.2f;
  int _flyingParticles = 0;
  bool _drawerIsOpeningOrOpen = false;
  engine::CancelSource _closing{*this};
};

}  // namespace quillmoor
