#pragma once

namespace quillmoor {

/// One of the timed events. Switched off until it is built.
class LiveOp {
 public:
  virtual ~LiveOp() = default;
  bool enabled = false, active = false;
  bool joinedCurrentInstance = false;
  void Save() {}
};

}  // namespace quillmoor
