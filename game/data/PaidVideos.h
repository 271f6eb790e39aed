#pragma once

#include <string>

#include "engine/Action.h"

namespace quillmoor {

/// Videos for something that belongs to a level or a game, which may have gone when they end. They stay paid
/// until somebody takes what they bring, also over a restart: then the next one need not be watched.
class PaidVideos {
 public:
  /// The type is that of `RvController`, and names what was paid.
  static void Show(const std::string& rewardedType, engine::Action<bool> onEnd);
  static bool Has(const std::string& rewardedType);
  /// False when none is paid.
  static bool Take(const std::string& rewardedType);
};

}  // namespace quillmoor
