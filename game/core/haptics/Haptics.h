#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Lets the player feel taps, merges and explosions, unless vibration is switched off in the settings.
class Haptics {
 public:
  static void HapticLight();
  static void HapticMedium();
  static void HapticHeavy();
  static void HapticSuccess();
  static void HapticFailure();
  /// Strength and sharpness go from 0 to 1.
  static void ContinuousHaptic(float duration, float intensity, float sharpness);
  /// A blow, and four pieces of debris that fall after it. A second one replaces the first.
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
