#include "game/data/OnboardingManager.h"

#include "game/data/config/RemoteConfigsLoader.h"

namespace quillmoor {

const OnboardingRemoteConfigV2& OnboardingManager::config() {
  return RemoteConfigsLoader::onboardingRemoteConfigV2;
}

int OnboardingManager::GetUnlockLevel(BoosterType boosterType) {
  switch (boosterType) {
    case BoosterType::Undo:
      return config().undoBoosterUnlockLevel;
    case BoosterType::Shuffle:
      return config().shuffleBoosterUnlockLevel;
    case BoosterType::ExtraSpace:
      return config().extraSpaceBoosterUnlockLevel;
    case BoosterType::Magnet:
      return config().magnetBoosterUnlockLevel;
  }
  return 0;
}

}  // namespace quillmoor
