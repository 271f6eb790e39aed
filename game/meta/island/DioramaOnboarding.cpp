#include "game/meta/island/DioramaOnboarding.h"

#include "game/data/OnboardingManager.h"
#include "game/data/PlayerProfile.h"

namespace quillmoor {

COMPONENT(DioramaOnboarding, Component)

void DioramaOnboarding::Start() {
  const int level = PlayerProfile::Instance().levelData().levelNum;
  const bool isFirst = level == OnboardingManager::dioramaFirstLevel();
  Owner().SetActive(isFirst && OnboardingManager::isShowDioramaOnboarding());
}

}  // namespace quillmoor
