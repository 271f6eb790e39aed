#pragma once

#include <string>

#include "engine/Action.h"

namespace quillmoor {

/// What the player has followed to an event.
enum class LiveOpJoinSource { Popup, Badge };

/// One of the timed events. Switched off until it is built.
class LiveOp {
 public:
  virtual ~LiveOp() = default;
  std::string saveId;
  bool enabled = false, active = false;
  bool joinedCurrentInstance = false;
  void Save() {}
  /// There is something for the player, to join or to go on with.
  virtual bool shouldShowBadge() const { return false; }
  /// Opens the window that fits how far the player is.
  virtual void InstantiatePopup(LiveOpJoinSource, engine::Action<> onClose) { onClose(); }
};

}  // namespace quillmoor
