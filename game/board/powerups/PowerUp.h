#pragma once

#include "game/board/GridItem.h"
#include "game/data/rewards/Reward.h"

namespace engine {
class Animator;
class SeededRandom;
}  // namespace engine

namespace quillmoor {

enum class PowerUpType : int32_t { lineBlast = 0, Crane = 1, Propeller = 2 };

/// A helper that stands on the board. It wakes up once it has a free way to an exit; then a tap sets it off,
/// and it is used up. One that is left over when its stage is won becomes a reward.
class PowerUp : public GridItem {
  WIRED
 public:
  enum class State : uint8_t { Inactive = 0, Active = 1, Removed = 2, Activating = 3 };

  virtual PowerUpType Type() const = 0;
  State state() const { return _state; }
  bool IsInactive() const { return _state == State::Inactive; }
  bool IsActive() const { return _state == State::Active; }
  bool IsActivating() const { return _state == State::Activating; }
  bool IsRemoved() const { return _state == State::Removed; }
  bool IsAvailable() const { return IsInactive() || IsActive(); }
  bool CanActivate() const { return IsAvailable(); }

  Reward rewardWhenUnused;
  /// A rocket is on its way to it.
  bool isTargeted = false;

  /// What the stage map says about its size. Below 1 it may draw one from the stage's seed.
  virtual void SetupAmount(int value, engine::SeededRandom& rng);
  int GetAmount() const { return _amount; }
  virtual void SetBlocked();
  virtual void SetAccessible();
  static inline engine::Event<> onUsed;
  /// Sets it off; false when it cannot be set off any more. It goes on by itself.
  virtual engine::Task<bool> Activate(engine::Ref<Grid> grid) = 0;
  engine::Task<> ConvertToRewardAndRemove();

  /// What a hit does: glue breaks, hidden blocks lose a layer, other power-ups go off.
  void ProcessGridItem(engine::Ref<GridItem> item);
  static bool IsValidGridItem(const GridItem* item);

  void SetGridSpot(GridSpot& gridSpot);
  void ClearGridSpot() { _powerUpGridSpot = nullptr; }
  void Stuck() override;
  void Undo() override {}
  bool IsUndoing() override { return false; }
  engine::Ref<GridSpot> GetGridSpot() override { return _powerUpGridSpot; }
  void Setup(engine::Ref<GridSpot> gridSpot, const ZoneDataDiorama*) override { _powerUpGridSpot = gridSpot; }

 protected:
  void Awake() override;

  /// False when it fires already, or is gone.
  bool BeginActivating();
  /// Removes it once its show is over, even after a failure, so that nothing waits for it for ever.
  engine::Task<> RemoveAfter(engine::Task<> show);
  void Remove();
  /// What a power-up has changed cannot be taken back, and so no move before it.
  static void ForgetMoves();
  engine::Animator& Figure() const { return *_animator; }

 private:
  void ShowArmed(bool isArmed);
  engine::Task<> TriggerItself();
  void LeaveBoard();

  std::string _reward = "coin1";
  int _rewardAmount = 5;
  std::string _trophy = "left-over";
  engine::Ref<engine::SceneObject> _activeState{engine::Optional};  // only while it can be set off
  engine::Ref<engine::Animator> _animator;
  engine::Ref<GridSpot> _powerUpGridSpot{engine::Optional};
  State _state = State::Inactive;
  int _amount = 0;
  engine::CancelSource _triggering{*this};
};

}  // namespace quillmoor
