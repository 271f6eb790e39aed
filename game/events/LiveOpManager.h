#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "game/events/LiveOp.h"

namespace quillmoor {

/// Reads the calendar of the timed events and keeps them running. Switched off until it is built.
class LiveOpManager {
 public:
  static void Load() {}
  static std::vector<std::shared_ptr<LiveOp>>& liveOps() { return _liveOps; }
  /// Null when none has this id.
  static std::shared_ptr<LiveOp> GetLiveOp(const std::string& saveId) {
    const auto found = std::ranges::find(_liveOps, saveId, &LiveOp::saveId);
    return found == _liveOps.end() ? nullptr : *found;
  }
  /// Null when there is none of its class that runs now.
  template <class T>
  static T* GetActive() {
    for (const auto& event : liveOps()) {
      if (T* found = dynamic_cast<T*>(event.get()); found && event->enabled && event->active) return found;
    }
    return nullptr;
  }

 private:
  static inline std::vector<std::shared_ptr<LiveOp>> _liveOps;
};

}  // namespace quillmoor
