#include "game/core/haptics/Haptics.h"

#include "game/core/SavedFiles.h"
#include "services/phone/PhoneServices.h"

namespace quillmoor {

using namespace engine;
using services::PhoneServices;
using services::Vibration;

namespace {

constexpr const char* PP_HAPTIC = "haptic";

/// Returns null if the player has switched vibration off.
services::Vibrator* EnabledVibrator() {
  return Haptics::hapticEnabled() ? PhoneServices::TheVibrator().get() : nullptr;
}

void Play(Vibration vibration) {
  if (auto* vibrator = EnabledVibrator()) vibrator->Play(vibration);
}

}  // namespace

void Haptics::HapticLight() {
  Play(Vibration::Light);
}
void Haptics::HapticMedium() {
  Play(Vibration::Medium);
}
void Haptics::HapticHeavy() {
  Play(Vibration::Heavy);
}
void Haptics::HapticSuccess() {
  Play(Vibration::Success);
}
void Haptics::HapticFailure() {
  Play(Vibration::Failure);
}

void Haptics::ContinuousHaptic(float duration, float intensity, float sharpness) {
  if (auto* vibrator = EnabledVibrator()) vibrator->PlayContinuous(duration, intensity, sharpness);
}

void Haptics::HapticExplosion() {
  if (hapticEnabled()) Explode().Forget();
}

Task<> Haptics::Explode() {
  struct Piece {
    float intensity, secondsAfter;
  };
  constexpr Piece kDebris[] = {{0.8f, 0.09f}, {0.7f, 0.05f}, {0.6f, 0.07f}, {0.5f, 0.1f}};
  constexpr float kSharpness = 0.8f;

  co_await CancelledBy(_explosion.Restart());
  Play(Vibration::Heavy);
  co_await Seconds(0.16f);
  for (const Piece& piece : kDebris) {
    if (auto* vibrator = EnabledVibrator()) vibrator->PlayTransient(piece.intensity, kSharpness);
    co_await Seconds(piece.secondsAfter);
  }
}

void Haptics::StopAllHaptics() {
  if (PhoneServices::TheVibrator()) PhoneServices::TheVibrator()->StopAll();
}

bool Haptics::hapticEnabled() {
  return SavedFiles::Preferences().GetInt(PP_HAPTIC, 1) == 1;
}
void Haptics::EnableHaptic() {
  SavedFiles::Preferences().SetInt(PP_HAPTIC, 1);
}
void Haptics::DisableHaptic() {
  SavedFiles::Preferences().SetInt(PP_HAPTIC, 0);
}

}  // namespace quillmoor
