#pragma once

namespace quillmoor {

/// A part of the game's road with steps of its own at the entrance.
class IState {
 public:
  virtual ~IState() = default;
  virtual void OnStateEnter() = 0;
};

}  // namespace quillmoor
