#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Vibrates the phone for taps, merges and explosions, unless vibration is switched off in the settings.
class Haptics {
 public:
  static void HapticLight();
  static void HapticMedium();
  static void HapticHeavy();
  static void HapticSuccess();
  static void HapticFailure();
  /// `intensity` and `sharpness` go from 0 to 1.
  static void ContinuousHaptic(float duration, float intensity, float sharpness);
  /// Vibrates once strongly, then four times more weakly, like falling debris. A second call replaces the
  /// first.
  static void HapticExplosion();

  // These work whether or not vibration is on.
  static void CancelExplosion() { _explosion.Cancel(); }
  static void StopAllHaptics();

  static bool hapticEnabled();
  static void EnableHaptic();
  static void DisableHaptic();

 private:
  static engine::Task<> Explode();
  static inline engine::CancelSource _explosion;
};

}  // namespace quillmoor
