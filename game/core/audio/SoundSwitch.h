#pragma once

namespace quillmoor {

/// The player's switch for all sounds. It is remembered, and silences what plays at that moment, too.
class SoundSwitch {
 public:
  static bool IsMuted();
  static void SetMuted(bool isMuted);
  /// Does what the player chose in an earlier run.
  static void Restore();
};

}  // namespace quillmoor
