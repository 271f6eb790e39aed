#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Short vibrations for taps, merges and rewards. One switch in the settings silences all of them.
class Haptics {
 public:
  static constexpr const char* PP_HAPTIC = "haptic";

  static bool hapticEnabled();
  static void EnableHaptic();
  static void DisableHaptic();

  static void HapticLight();
  static void HapticMedium();
  static void HapticHeavy();
  static void HapticSuccess();
  static void HapticFailure();
  /// Strength and sharpness from 0 to 1.
  static void ContinuousHaptic(float duration, float intensity, float sharpness);
  /// A thump and falling pieces. A new one replaces one that still plays.
  static void HapticExplosion();
  static void CancelExplosion();
  static void StopAllHaptics();
};

}  // namespace quillmoor
