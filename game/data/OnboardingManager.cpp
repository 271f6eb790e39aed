#include "game/data/OnboardingManager.h"

#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/onboarding/OnboardingRemoteConfigV2.h"

namespace quillmoor {

const OnboardingRemoteConfigV2& OnboardingManager::config() {
  return RemoteConfigsLoader::onboardingRemoteConfigV2;
}

bool OnboardingManager::isShowBoosterOnboarding() {
  return config().showBoosterOnboarding;
}
bool OnboardingManager::isShowDioramaOnboarding() {
  return config().showDioramaOnboarding;
}
int OnboardingManager::inLevelTextOnboardingVersion() {
  return config().inLevelTextOnboardingVersion;
}
int OnboardingManager::dioramaFirstLevel() {
  return config().dioramaFirstLevel;
}
int OnboardingManager::leaderboardFirstLevel() {
  return config().leaderboardFirstLevel;
}
int OnboardingManager::appRaterMinLevel() {
  return config().appRaterMinLevel;
}

bool OnboardingManager::IsUnlimitedBooster(BoosterType boosterType) {
  return config().IsFTUEUnlimitedBooster(PlayerProfile::Instance().levelData().levelNum + 1, boosterType);
}
bool OnboardingManager::IsBoosterTutorialVideoActive(BoosterType boosterType) {
  return config().IsBoosterTutorialVideoActive(boosterType);
}
bool OnboardingManager::IsInGameHandTutorialEnabled(int level, int stage) {
  return config().IsInGameHandTutorialActive(level, stage);
}
bool OnboardingManager::IsInGameHandTutorialLevelEnabled(int level) {
  return config().IsInGameHandTutorialLevelEnabled(level);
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
