#pragma once

#include "game/board/GridItem.h"

namespace quillmoor {

enum class PowerUpType : int32_t { lineBlast = 0, Crane = 1, Propeller = 2 };

/// Something on the board that the player sets off with a tap. Boards hold none until the kinds are built.
class PowerUp : public GridItem {
 public:
  enum class State : uint8_t { Inactive = 0, Active = 1, Removed = 2, Activating = 3 };

  virtual PowerUpType Type() const = 0;
  State state() const { return _state; }
  bool IsActive() const { return _state == State::Active; }
  bool IsAvailable() const { return _state == State::Inactive || _state == State::Active; }
  virtual bool CanActivate() const = 0;
  virtual void SetAccessible() = 0;
  virtual void SetBlocked() = 0;
  virtual engine::Task<> Activate(engine::Ref<Grid> grid) = 0;
  virtual engine::Task<> ConvertToRewardAndRemove() = 0;

 protected:
  State _state = State::Inactive;
};

}  // namespace quillmoor
