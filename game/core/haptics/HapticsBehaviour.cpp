#include "game/core/haptics/HapticsBehaviour.h"

#include "game/core/haptics/Haptics.h"

namespace quillmoor {

COMPONENT(HapticsBehaviour, Component, hapticsType, triggerCondition, duration, intensity, sharpness)
OPERATIONS(HapticsBehaviour, Trigger)

void HapticsBehaviour::TriggerHaptics() {
  switch (hapticsType) {
    case HapticsType::Light:
      return Haptics::HapticLight();
    case HapticsType::Medium:
      return Haptics::HapticMedium();
    case HapticsType::Heavy:
      return Haptics::HapticHeavy();
    case HapticsType::Success:
      return Haptics::HapticSuccess();
    case HapticsType::Failure:
      return Haptics::HapticFailure();
    case HapticsType::ContinuousHaptic:
      return Haptics::ContinuousHaptic(duration, intensity, sharpness);
  }
  Haptics::HapticMedium();
}

}  // namespace quillmoor
