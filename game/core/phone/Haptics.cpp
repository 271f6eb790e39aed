#include "game/core/phone/Haptics.h"

#include "game/core/SavedFiles.h"
#include "services/phone/ThisPhone.h"

namespace quillmoor {

using namespace engine;
using services::Vibration;

namespace {

CancelSource explosion;

/// None where there is none, and while the player wants no vibrations.
std::shared_ptr<services::Vibrator> Switched() {
  return Haptics::hapticEnabled() ? services::ThisPhone::TheVibrator() : nullptr;
}

void Play(Vibration vibration) {
  if (const auto vibrator = Switched()) vibrator->Play(vibration);
}

Task<> Explode(CancelToken token) {
  co_await CancelledBy(token);
  Haptics::HapticHeavy();
  co_await Seconds(0.16f);
  struct Debris {
    float intensity, wait;
  };
  constexpr float kSharpness = 0.8f;
  for (const Debris piece : {Debris{0.8f, 0.09f}, {0.7f, 0.05f}, {0.6f, 0.07f}, {0.5f, 0.1f}}) {
    if (const auto vibrator = Switched()) vibrator->PlayTransient(piece.intensity, kSharpness);
    co_await Seconds(piece.wait);
  }
}

}  // namespace

bool Haptics::hapticEnabled() {
  return SavedFiles::Preferences().GetInt(PP_HAPTIC, 1) == 1;
}

void Haptics::EnableHaptic() {
  SavedFiles::Preferences().SetInt(PP_HAPTIC, 1);
}

void Haptics::DisableHaptic() {
  SavedFiles::Preferences().SetInt(PP_HAPTIC, 0);
}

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
  if (const auto vibrator = Switched()) vibrator->PlayContinuous(duration, intensity, sharpness);
}

void Haptics::HapticExplosion() {
  if (hapticEnabled()) Explode(explosion.Restart()).Forget();
}

void Haptics::CancelExplosion() {
  explosion.Cancel();
}

void Haptics::StopAllHaptics() {
  if (const auto vibrator = services::ThisPhone::TheVibrator()) vibrator->StopAll();
}

}  // namespace quillmoor
